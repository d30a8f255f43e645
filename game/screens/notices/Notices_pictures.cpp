#include "engine/assets/HttpTable.h"
