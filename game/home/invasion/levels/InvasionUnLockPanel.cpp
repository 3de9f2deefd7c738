/*
 * Shows what opens a map or a level, and opens it once the terms are paid. InitMap and InitLevel
 * look up the table row and pass Fill the texts, the terms and a function that records the unlock;
 * an unknown ID leaves the panel unfilled. Fill treats both alike from there on.
 */
#include "game/home/invasion/levels/InvasionUnLockPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/home/invasion/levels/HomeInvasinEntryPanel.h"
#include "game/home/invasion/levels/LevelList.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/items/costs/CostLine.h"
#include "game/items/costs/UnlockTerms.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/WorldRecords.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_map.h"

COMPONENT_NAME(InvasionUnLockPanel)

namespace {
enum { ThePlace = 1707, TheAttack = 1709, AllOfThese = 1711, AnyOfThese, NewPlace, NewAttack, IsOpenNow };
} // namespace

void InvasionUnLockPanel::InitMap(int MapID) {
	auto *map = CSV::animal_attack_map::Get(MapID);
	if (!map) return;
	Fill(NewPlace, ThePlace, map->map_desc(), UnlockTerms(*map), [map] {
		WorldRecords::AddOnce(InvasionRecords::Invasion().UnLockMapList, map->id());
		Toast(Format(Word(IsOpenNow), DescFormat::GetDesc(map->map_name())));
	});
}

void InvasionUnLockPanel::InitLevel(int LevelID) {
	if (auto *level = CSV::animal_attack_level::Get(LevelID))
		Fill(NewAttack, TheAttack, level->level_desc(), UnlockTerms(*level),
		     [LevelID] { LevelList::Unlocked(LevelID); });
}

void InvasionUnLockPanel::Fill(int title, int heading, std::string_view desc, const UnlockTerms &terms,
                               std::function<void()> unlock) {
	SetText("Title", Word(title));
	SetText("T1", Word(heading));
	SetText("SkillDesc", DescFormat::GetDesc(desc));
	ShowTerms(*At("Terms"), terms);
	// Copies the terms, since the handlers outlive the reference given to Fill. It runs again when
	// the screen is uncovered, as the player may have met a condition meanwhile.
	auto show = [this, terms] { ShowAsReady(At("TrueBtn"), terms.AreReached()); };
	show();
	Uncovered::screens->Add(*this, show);
	OnClick("TrueBtn", [this, terms, unlock] {
		// The button's look is no guard; Pay decides. If it fails, nothing is unlocked and the
		// panel stays open.
		if (!terms.Pay()) return Toast(Words::ConditionsNotMet);
		unlock();
		OnClose();
		// Comes after unlock, so that the entry panel draws the new state.
		if (HomeInvasinEntryPanel::Me) HomeInvasinEntryPanel::Me->Init();
	});
}

void InvasionUnLockPanel::ShowTerms(Node &view, const UnlockTerms &terms) {
	std::vector<std::string> lines;
	for (const auto &condition : terms.conditions)
		if (!condition.IsItem())
			lines.push_back(
			    UnLcokCondition::GetConditionDesc(condition.type, condition.para1, condition.para2, condition.para3));
	view.Find<Text>("T2")->text = Word(terms.isAll ? AllOfThese : AnyOfThese);
	view.Find<Text>("Conditions")->text = Join(lines, "\n");
	// Terms made of items alone leave no lines, and the empty text is hidden.
	view.At("Conditions")->Show(!lines.empty());
	view.Find<CostList>("Material")->Show(terms.Materials());
}
