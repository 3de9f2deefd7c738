#pragma once

#include "game/save/Saved.h"

#include <string>

namespace CSV {
class addition_attribute_effect_def;
}

namespace Entry {

/// One ability of an arcane weapon: what it does, how strongly, and how likely.
struct EntryData {
	std::string code;                 ///< its key in the EntryWarehouse
	int id = 0;                       ///< row of addition_attribute_effect_def
	float probability = 0, value = 0; ///< of 10000; in percent points where the row says so
	bool isLock = false;              ///< refining leaves it as it is
	const CSV::addition_attribute_effect_def *data = nullptr;

	SAVED(code, id, value, (isLock, Key("IsLock")), probability)
	void Loaded();

	/// "Critical chance +3.00", in the colour of abilities or plain.
	std::string EffectDesc() const;
	std::string EffectDescNoColor() const;
	bool EffectIsSame(int type, int param) const;
	/// What it does, whatever its strength: "3 12 0 0".
	std::string EffectString() const;
	/// Whether it takes effect this time. What is sure draws no chance.
	bool Happens() const;

	/// For fights and their records: "12_250_3.5". A text that is none changes nothing.
	std::string SaveFightData() const;
	void LoadFightData(const std::string &msg);
};

} // namespace Entry
