import Game.Engine

// Shows view models that have views of their own: `Views { viewModels: [vm.Details] }`.
ViewHost {}
