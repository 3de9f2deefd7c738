#pragma once

#include "game/home/invasion/InvasionDialog.h"

namespace CSV {
class animal_attack_storage_strength;
}

/// Enlarges a storage by one level, for materials.
class StoragePanel : public InvasionDialog<StoragePanel> {
public:
	void Init(const CSV::animal_attack_storage_strength &storage);
};
