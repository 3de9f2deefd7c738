#include "game/modes/arcane_weapons/TotemFightData.h"

#include "game/app/NotYet.h"
#include "tables/Wuxing_def.h"

namespace Entry {

void TotemFightData::Init(const Records<ArcaneWeapon> &wearArcaneWeapons) { NotYet(); }

void TotemFightData::Init(const std::string &msg) {
	if (msg.empty()) return;
	saveText = msg;
	NotYet(); // make the totems that it names, and find their combinations
}

int TotemFightData::AioisEffectIsTrigger(int effectID) const {
	for (int id : TriggerAiois)
		if (auto *combination = CSV::Wuxing_def::Find(id); combination && combination->effect_type() == effectID)
			return id;
	return 0;
}

} // namespace Entry
