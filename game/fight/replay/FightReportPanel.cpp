/*
 * Lists the damage dealt, damage taken and healing of a fight's units, one side at a time. Init
 * keeps the data and the result and draws the list; the switch button turns showsPlayers round and
 * has InitContent build it again from the same data.
 */
#include "game/fight/replay/FightReportPanel.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/engine/records/FightProgress.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/fight/engine/records/UnitStates.h"
#include "game/fight/replay/views/UnitLooks.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

COMPONENT_NAME(FightReportPanel)

namespace {

enum : int { OurSide = 2284, ShowOurs = 2290, ShowTheirs = 2291, TheirSide = 2303 };

constexpr std::pair<const char *, int FightStatistic::*> Figures[] = {
    {"Dsp", &FightStatistic::DSP}, {"TakeDamage", &FightStatistic::TakeDamage}, {"Treat", &FightStatistic::Treat}};

void ShowFigures(const NodeRef &row, const FightUnit &unit, const FightSide &side) {
	for (auto [name, figure] : Figures) {
		double total = 0;
		// The total covers only the side on show, so a bar is a unit's share among its own.
		ForUnits(side, [&, figure = figure](const FightUnit &one) { total += one.fightStatistic.*figure; });
		int own = unit.fightStatistic.*figure;
		row->At(name)->Find<Text>("Num")->text = AsText(own);
		// The total is a double, so the division keeps its fraction: 30 of 120 fills 0.25. A side
		// with a total of 0 gets empty bars.
		row->At(name)->Find<Image>("Slider/Image")->fill.amount = total > 0 ? float(own / total) : 0;
	}
}

} // namespace

void FightReportPanel::Created() {
	OnClick("RetBtn", [this] { LoadPanel::ClosePanel(node); });
	OnClick("SwitchBtn", [this] {
		showsPlayers = !showsPlayers;
		// Before Init there is nothing to list, but the side is turned all the same.
		if (fightData) InitContent();
	});
}

void FightReportPanel::Init(int ResultID, int LayerID, std::shared_ptr<NewFightData> data, NewFightType type) {
	fightData = std::move(data);
	isWon = ResultID == FightProgress::Won;
	At("Lv")->Show(type == NewFightType::推塔);
	if (type == NewFightType::推塔) SetText("Lv", NewFightTowerModule::LayerTitle(LayerID));
	InitContent();
}

/// What others send of their line-ups does not tell the level of a hero.
static bool IsLevelKnown(const NewFightData &fight, const FightUnit &unit) {
	// An OpponentHero is hidden in any fight, a Hero only in one with server data.
	return unit.UnitType != UnitTypes::OpponentHero && !(fight.IsUseServerData && unit.UnitType == UnitTypes::Hero);
}

void FightReportPanel::InitContent() {
	SetText("Center/T1", Word(showsPlayers ? OurSide : TheirSide));
	SetText("SwitchBtn/Text", Word(showsPlayers ? ShowTheirs : ShowOurs));
	// The result is told from the side on show: when the players have lost, the enemy's page shows
	// the win.
	At("Center/Win")->Show(isWon == showsPlayers);
	At("Center/Fail")->Show(isWon != showsPlayers);

	NodeRef list = At("Center/Scroll View/Viewport/Content");
	// Without this, the rows of the side shown before would stay above the new ones.
	DeleteNoUsePanel::DeleteChild(list, "");
	const FightSide &side = fightData->Side(showsPlayers);
	ForUnits(side, [&](const FightUnit &unit) {
		NodeRef row = PanelUtil::CloneObj(At("Center/Item"), list);
		row->Find<Image>("Icon")->sprite = UnitLooks::Icon(unit);
		row->Find<Text>("Name")->text = UnitLooks::Name(unit);
		row->Find<Text>("Lv")->text = IsLevelKnown(*fightData, unit) ? AsText(unit.UnitLv) : "";
		ShowFigures(row, unit, side);
	});
}
