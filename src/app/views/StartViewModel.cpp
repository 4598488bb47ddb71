#include "app/views/StartViewModel.h"

#include "moc_StartViewModel.cpp"
