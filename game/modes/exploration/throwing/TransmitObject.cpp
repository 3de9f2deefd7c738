/*
 * Puts short-lived objects on the map and lets them act until their time is up. CreateTransmit
 * copies the template for a type, and the base Frame counts sustainTime down and removes the node.
 * The AOE kind also keeps a list of who stands in its circle, so that buffs are given on entry and
 * taken back on leaving.
 */
#include "game/modes/exploration/throwing/TransmitObject.h"

#include "engine/scene/Clock.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapBuffManager.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/PanelUtil.h"

#include <algorithm>

namespace NewMap_2 {

Ref<TransmitObject> TransmitManager::CreateTransmit(TransmitType transmitType, Vec2 position) {
	// Bait has the number 1, so its template is the child "1"; without a template a bare node is
	// used.
	NodeRef all = NewSceneMapPanel::Me->node->At("Map/Transmit"), look = all->Child(AsText(int(transmitType)));
	NodeRef object = look ? PanelUtil::CloneObj(look, all) : all->AddChild("");
	object->name = "Transmit";
	object->SetLocalPos(position);
	auto transmit = object->Get<TransmitObject>();
	return transmit ? transmit : object->Add<TransmitObject>();
}

void TransmitObject::Frame() {
	// The first test also holds the time still while the world stands.
	if (!Screen::WorldStands() && (sustainTime -= Clock::Step()) <= 0) node->Remove();
}

// Places that hurt

void TransmitObject_AOE::Frame() {
	constexpr float Often = 0.5f;
	if (Screen::WorldStands()) return;
	auto now = IAttacked::Within(node->LocalPos(), radius);
	std::erase_if(AOEAttackedDataDic, [&](Inside &one) {
		bool isHere = std::ranges::find(now, one.unit) != now.end();
		if (!isHere) Leave(one);
		return !isHere;
	});
	for (auto &unit : now) {
		if (std::ranges::find(AOEAttackedDataDic, unit, &Inside::unit) != AOEAttackedDataDic.end()) continue;
		// Starting at the full interval makes the first strike fall in the same frame as the
		// entry.
		AOEAttackedDataDic.push_back({unit, Often});
		if (auto *buffs = unit->Buffs())
			for (int buff : addBuffIDList) buffs->AddBuff(buff);
	}
	for (Inside &one : AOEAttackedDataDic) {
		one.sinceStrike += Clock::Step();
		// The releaser's own kind is spared the strikes, but has already received the buffs above.
		if (one.sinceStrike < Often || !one.unit || one.unit->UnitType() == releaseObjectType) continue;
		one.sinceStrike = 0;
		one.unit->BeInjured_Normal(OutMapUnitType::TransmitObject, 0); // only its buffs hurt
	}
	TransmitObject::Frame();
}

void TransmitObject_AOE::Leave(Inside &one) {
	if (auto *buffs = one.unit ? one.unit->Buffs() : nullptr)
		for (int buff : addBuffIDList) buffs->RemoveBuff(buff);
}

void TransmitObject_AOE::Removed() {
	// Those still inside when the place goes would otherwise miss the removal of buffs that
	// leaving brings.
	for (Inside &one : AOEAttackedDataDic) Leave(one);
}

} // namespace NewMap_2
