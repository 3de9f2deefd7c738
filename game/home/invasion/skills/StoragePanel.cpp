/*
 * Shows what the next level of a storage adds and costs, and buys it on a click. Level and costs
 * are worked out once in Init and go into the handler as copies, so the player pays exactly what
 * was shown. After a purchase the dialog closes, as its figures no longer hold.
 */
#include "game/home/invasion/skills/StoragePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/skills/HomeSkillPanel.h"
#include "game/home/invasion/skills/HomeStorage.h"
#include "game/items/costs/CostLine.h"
#include "game/items/costs/Costs.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/animal_attack_storage_strength.h"

COMPONENT_NAME(StoragePanel)

void StoragePanel::Init(const CSV::animal_attack_storage_strength &storage) {
	constexpr int Strengthen = 749, RoomGained = 1760;
	int level = HomeStorage::LevelOf(storage.id());
	bool isAtTop = level >= storage.strengthen_fre_max();
	// At the top there is no next level to price; the empty list also brings up the "Null" node.
	Costs costs = isAtTop ? Costs() : HomeStorage::Materials(storage, level);
	SetText("Limit", isAtTop ? Word(Words::AtHighestLevel)
	                         : Format(Word(RoomGained), DescFormat::GetDesc(storage.name())) +
	                               AsText(HomeStorage::GetAddLimitNum(storage, level)));
	SetText("TrueBtn/Text", Word(isAtTop ? Words::TopLevel : Strengthen));
	ShowAsReady(At("TrueBtn"), !isAtTop);
	Find<CostList>("Materials")->Show(costs);
	At("Null")->Show(costs.empty());
	OnClick("TrueBtn", [=, this, id = storage.id()] {
		if (isAtTop) return Toast(Words::TopLevel);
		if (!costs.Pay()) return Toast(Costs::NotEnough);
		// Replaces the whole record instead of raising it, since a storage at level 0 may have
		// none. This comes after Pay, so a failed payment changes nothing.
		InvasionRecords::Invasion().StorageStrengthDic[AsText(id)] =
		    std::make_shared<StorageStrength>(StorageStrength{id, level + 1});
		// The limit appears only in the top line of the tree, so the skills need not be redrawn.
		if (HomeSkillPanel::Me) HomeSkillPanel::Me->InitTop();
		OnClose();
	});
}
