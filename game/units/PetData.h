#pragma once

#include "game/pets/PetAttributes.h"
#include "game/pets/PetCare.h"
#include "game/pets/PetKinds.h"
#include "game/pets/PetRoster.h"
#include "game/pets/PetSums.h"
#include "game/pets/PetUnlocking.h"
#include "game/pets/growth/PetAwakening.h"
#include "game/pets/growth/PetGrowth.h"
#include "game/pets/growth/PetRefunds.h"
#include "game/pets/house/PetHouseLevel.h"
#include "game/pets/lineups/PetLineUpEditing.h"
#include "game/pets/lineups/PetLineUps.h"
#include "game/pets/lineups/PetOutings.h"
#include "game/pets/snares/PetSnares.h"
#include "game/units/Attributes.h"
#include "game/units/Pet.h"

/// The rules of pets under one name: PetData::GetBaseAttrib, PetData::PetUp … Each part has a file of its own.
class PetData : public PetKinds,
                public PetAttributes,
                public PetSums,
                public PetRoster,
                public PetHouseLevel,
                public PetCare,
                public PetUnlocking,
                public PetSnares,
                public PetGrowth,
                public PetAwakening,
                public PetRefunds,
                public PetLineUps,
                public PetLineUpEditing,
                public PetOutings {};
