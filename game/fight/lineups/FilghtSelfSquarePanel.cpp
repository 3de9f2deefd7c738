/*
 * Turns one line-up that covers both halves of the board into the two sides of a fight. Each
 * change runs Apply, which builds all units as if they were the hero's side and then deals them
 * out by the half they stand on. The fight button reads the sides that Apply left behind and
 * starts only when neither is empty.
 */
#include "game/fight/lineups/FilghtSelfSquarePanel.h"

#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"

#include <algorithm>

COMPONENT_NAME(FilghtSelfSquarePanel)
SCREEN(FilghtSelfSquarePanel, .hidesHealth = true, .hasMusic = true)

void FilghtSelfSquarePanel::Created() {
	LineUpScreen::Created();
	usesBothSides = true;
	for (const char *unused : {"SquareBtn", "Retreat", "Level"}) At(unused)->Show(false);
}

/// The fight gets copies, so that nobody comes home wounded.
void FilghtSelfSquarePanel::Apply() {
	NewFightData &data = *newFightData;
	data.UnitList.clear();
	// The order of lineUp.All() must be kept, since UnitIndex serves below as an index into both
	// lists.
	for (const auto &[pet, cell, size] : lineUp.All()) data.UnitList.push_back(PetData::UnitAt(cell.Text(), *pet));
	NewFightTypeModule::InitHeroUnit_2(data, true, newFightType);

	const FightSide all = std::exchange(data.HeroSquareDic, {});
	data.MonsterSquareDic.Clear();
	for (const auto &[column, units] : all)
		for (const auto &unit : units) {
			bool players = lineUp.All()[unit->UnitIndex].cell.players;
			if (!players) unit->UnitType = UnitTypes::OwnPetAsEnemy;
			unit->Hp = unit->MaxHp = data.UnitList[unit->UnitIndex]->MaxHp;
			data.Side(players)[column].push_back(unit);
		}
	NewFightUnitCode::InitMatrices(data);
}

void FilghtSelfSquarePanel::OnClickFightBtn() {
	constexpr int NobodyOpposite = 18801; // a text
	if (!IsHaveHeroUnit()) return Toast(Words::NobodyFights);
	// A column entry may exist without units, so the columns themselves are looked into.
	if (std::ranges::all_of(newFightData->MonsterSquareDic, [](const auto &column) { return column.second.empty(); }))
		return Toast(NobodyOpposite);
	StartFight(0, NewFightType::其他);
}
