import Game.Toolkit

// The result of an adapter that must ask first: see AdapterSet.h.
PromiseAdapter {}
