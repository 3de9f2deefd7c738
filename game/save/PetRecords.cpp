#include "game/save/PetRecords.h"

Global<PetRecords> PetRecords::Me;
