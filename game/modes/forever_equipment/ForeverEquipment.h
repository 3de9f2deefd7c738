#pragma once

#include "game/modes/forever_equipment/pieces/Bonds.h"
#include "game/modes/forever_equipment/pieces/PieceBag.h"
#include "game/modes/forever_equipment/pieces/PieceValues.h"
#include "game/modes/forever_equipment/pieces/recycling/Recycling.h"

/// The rules of lasting gear, from which each of these classes holds a part.
class ForeverEquipment : public PieceValues, public Bonds, public PieceBag, public Recycling {};
