/*
 * Lets the player place the hero and pets for a campaign layer and keeps the result in the
 * campaign's record. Init makes a fresh NewFightData, restores the saved places or begins the
 * tutorial, loads the enemies and only then calls Begin. Apply writes the board back to the pets,
 * the campaign and the fight data. Throughout, a null member stands for the hero.
 */
#include "game/fight/campaign/NewFightSquarePanel.h"

#include "engine/ui/Input.h"
#include "game/app/Words.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/fight/replay/FightTutorials.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropType.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/group_layers_def.h"

COMPONENT_NAME(NewFightSquarePanel)
SCREEN(NewFightSquarePanel, .hidesHealth = true, .hasMusic = true)

namespace {

enum : int { DogJoins = 2455 };
// The steps count up from FightTutorials::OfLineUp, so their order here must match the order in
// which the guide moves on.
enum Steps : int { AtBoard = FightTutorials::OfLineUp, DragHero, AtEnemy, OpenHelp, CloseHelp };
constexpr auto OwnLineUp = PetProjectionType::航海日志;
constexpr BoardCell TaughtCell{1, 0};
constexpr const char *HeroItem = "UnitList/Scroll View/Viewport/Content/Player";

NewFightTypeSystem &Campaign() { return *GameInfoData::Me->newFightTypeSystem; }

} // namespace

void NewFightSquarePanel::Init(int lv) {
	LayersID = lv;
	// The panel and the campaign get the same new record, so what Apply writes here is what the
	// fight finds there.
	newFightData = Campaign().fightData = std::make_shared<NewFightData>();
	newFightType = NewFightType::推塔;
	lineUp = {};
	lineUp.MaxColumn = NewFightTypeModule::GetMaxColum(Campaign());
	PetData::SetPetCodeID();
	if (Campaign().IsFinishSquareGuide) {
		const FightUnit &hero = Campaign().HeroUnitInfo;
		// A UnitID of 0 means that no hero place has been saved; he is then left off the board.
		if (hero.UnitID != 0) lineUp.Put(nullptr, {hero.ColumnNum, hero.StartPoint});
		LoadPets(&Pet::ProjectionDataDic, OwnLineUp);
	} else {
		GuidePanel::Begin(FightTutorials::OfLineUp);
	}
	if (auto *layer = CSV::group_layers_def::Get(lv))
		NewFightTypeModule::InitMonsterUnit(*newFightData, layer->monster_gather_id());
	SetText("Level", NewFightTowerModule::LayerTitle(lv));
	Begin();
}

void NewFightSquarePanel::Apply() {
	// All pets are taken down first, so that one removed from the board does not keep its old
	// place. Only after the present ones are up again can UnitList be read from them, and the
	// fight data copies that list last.
	PetData::PetAllDownByType(OwnLineUp);
	for (const auto &[pet, cell, size] : lineUp.All())
		if (pet) PetData::PetUp(*pet, OwnLineUp, cell.column, cell.line);
	PetData::GetNewFightPetProjection(Campaign().UnitList, OwnLineUp);
	newFightData->HeroUnitInfo = Campaign().HeroUnitInfo = HeroPlace();
	newFightData->UnitList = Campaign().UnitList;
	NewFightTypeModule::InitHeroUnit(Campaign(), lineUp.MaxColumn);
}

void NewFightSquarePanel::ArrangeUnits(const std::vector<Member> &pets) {
	// The hero has no Pet of his own, so he joins the arrangement as a null entry ahead of the
	// pets.
	std::vector<Member> all{nullptr};
	all.insert(all.end(), pets.begin(), pets.end());
	lineUp.ArrangeByView(all);
}

void NewFightSquarePanel::OnClickFightBtn() {
	if (!IsHaveHeroUnit()) return Toast(Words::NobodyFights);
	StartFight(LayersID, NewFightType::推塔);
}

// The tutorial

Vec3 NewFightSquarePanel::GetGuidePosition(int GuideID) const {
	switch (GuideID) {
	case AtBoard: return PositionOf(At("Square/Cells/1_1"));
	case DragHero: return PositionOf(node->Child(HeroItem));
	case AtEnemy: return PositionOf(At("Square/EnemyCells/0_1"));
	case OpenHelp: return PositionOf(At("Help"));
	case CloseHelp: return PositionOf(At("RacialRestraintUI/Ret"));
	default: return PositionOf({});
	}
}

void NewFightSquarePanel::Frame() {
	int step = FightTutorials::Step();
	At("GuideBox")->Show(GuidePanel::Me && step == DragHero);
	At("GuideBox")->SetWorldPos(At("Square/Cells/" + TaughtCell.Text())->WorldPos());
	// A tap moves on only from the two steps that merely point at something. DragHero has to wait
	// for the drag itself.
	if (!Input::Down() || !GuidePanel::Me || (step != AtBoard && step != AtEnemy)) return;
	GuidePanel::Me->NextGuide();
	// The step was read before NextGuide, so this still asks about the one that was tapped.
	// Leaving AtBoard starts the hand that shows the drag.
	if (step != AtBoard) return;
	GuidePanel::Me->SetMoveHand(At(HeroItem)->WorldPos(), At("Square/Cells/" + TaughtCell.Text())->WorldPos());
	TalkingDataMoudle::GameEventMonitor("新战斗布阵引导");
}

// Holds for the hero alone and only during the drag step. With a cell given, it must also be
// TaughtCell.
bool NewFightSquarePanel::TutorialAsksFor(const Member &member, std::optional<BoardCell> cell) const {
	return !member && FightTutorials::Step() == DragHero && (!cell || *cell == TaughtCell);
}

void NewFightSquarePanel::GuideEndHint() {
	constexpr int Dog = 10030;
	DropModule::AddDropProp(PropType::Pet, Dog, 1, DropPropWay::游戏内直接掉落);
	DropModule::ShowHint(PropType::Pet, Dog, 1);
	if (auto hint = Open<ShowHintInfoPanel>()) hint->Init({}, Word(DogJoins), false);
	// The list was built before the dog was given, so it is built again to include it.
	InitUnitList();
	TalkingDataMoudle::GameEventMonitor("新战斗布阵引导完成");
}
