#include "api/contracts/ApiExceptions.h"
