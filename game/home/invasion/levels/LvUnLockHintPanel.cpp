/*
 * Fills a dialog that offers a level, with its description and, while it is locked, its price in
 * red. Confirming unlocks the level where needed, switches the level chooser to it and closes the
 * dialog.
 */
#include "game/home/invasion/levels/LvUnLockHintPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/levels/InvasionChooseLvPanel.h"
#include "game/home/invasion/levels/LevelList.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/costs/ItemList.h"
#include "game/items/costs/UnlockTerms.h"
#include "game/world/WorldRecords.h"
#include "tables/animal_attack_level.h"

COMPONENT_NAME(LvUnLockHintPanel)

void LvUnLockHintPanel::Init(int lv) {
	enum { AboutMovingOn = 1930, Takes = 9960 };
	auto *level = CSV::animal_attack_level::Get(lv);
	if (!level) return;
	SetText("Desc", InvasionTexts::LevelDesc(lv));
	// An open level gets an empty price, so the hint keeps the text it had.
	if (Costs price = HomeInvasionModule::IsLevelOpen(lv) ? Costs() : UnlockTerms(*level).Price(); !price.empty())
		SetText("Hint", Word(AboutMovingOn) + "\n" + InRed(Format(Word(Takes), Listed(price))));
	OnClick("FalseBtn", &LvUnLockHintPanel::OnClose);
	OnClick("TrueBtn", [this, level] {
		// Checked at the tap: a level already in the list is neither paid for nor announced again.
		if (!WorldRecords::Has(InvasionRecords::Invasion().UnLockLvList, level->id())) {
			UnlockTerms(*level).DeleteMaterial();
			LevelList::Unlocked(level->id());
		}
		InvasionChooseLvPanel::SwitchTo(level->id());
		OnClose();
	});
}
