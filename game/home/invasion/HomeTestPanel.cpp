/*
 * Leads the player through the stages of the egg's trial: story, materials, wait, fight, reward.
 * The progress lies in the saved EggsInfo, not in the panel, so closing it loses nothing. GoOn
 * checks the steps from the start and stops at the first one that is not done; a step that is
 * finished here sets its flag and comes back through Init. When none is left, NextStage clears the
 * flags and raises StateID. Fights run in other panels, after this one has closed.
 */
#include "game/home/invasion/HomeTestPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/FightType.h"
#include "game/fight/encounters/SkillSetPanel.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/yard/YardDoors.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropInfo.h"
#include "game/items/PropModule.h"
#include "game/items/costs/CostLine.h"
#include "game/items/costs/Costs.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/expedition/AutumnSquarePanel.h"
#include "game/pets/lineups/PetProjectionType.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/save/Records.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "tables/home_test.h"
#include "tables/monster_def.h"

#include <algorithm>

COMPONENT_NAME(HomeTestPanel)

namespace {

enum { ReadyIn = 1482, AnEgg = 1571, Hatching = 1574, Owned = 1577, TooYoung = 3263, Level, Missing = 17741 };
constexpr int PetItem = 103, TrialPet = 11016;

EggsInfo &Egg() { return *PlayerData::Me->HomeEggsInfo; }

Costs Materials(const CSV::home_test &stage) {
	// A first entry of type 0 stands for no materials at all, whatever follows it.
	Costs costs = Costs::Of(stage.test_material_type(), stage.test_material_id(), stage.test_material_num());
	return costs.empty() || costs[0].type == 0 ? Costs() : costs;
}

/// That of his best one, wherever it lives; -1 without any.
int TrialPetLevel() {
	// Kept apart from 0, which is a pet that is owned but not strengthened yet.
	int highest = -1;
	for (const auto &pet : PetData::Everyone())
		if (pet->ID == TrialPet) highest = std::max(highest, pet->StarStrengthenLV);
	return highest;
}

} // namespace

void HomeTestPanel::Init() {
	// Hides everything first, so that no old view stays behind a story. After the last stage there
	// is no row to find, and the panel closes.
	ShowView("");
	isWaiting = false;
	home_Test = CSV::home_test::Find(Egg().StateID);
	if (!home_Test) return OnClose();
	GoOn();
	if (HomeFunctionPanel::Me) HomeFunctionPanel::Me->UpdateEggImage();
}

void HomeTestPanel::GoOn() {
	const CSV::home_test &stage = *home_Test;
	EggsInfo &egg = Egg();
	if (Tells(stage.star_plot(), egg.IsLoadStartPlot, HintPlotType::家园试炼开始剧情)) return;
	if (!egg.IsGiveMaterial) return InitEggInfo();
	// Without a start time there is no wait. The button only closes the panel; the time goes on,
	// and Frame calls Init when it is over.
	isWaiting = egg.StateStartTime != 0 && YardDoors::EggWaitLeft() > 0;
	if (isWaiting) {
		ShowPicture(Hatching, LoadSprite::GetHomeTest(stage.res_id()), stage.wait_desc(), Words::Confirm);
		return OnClick("State_1/TrueBtn", &HomeTestPanel::OnClose);
	}
	egg.IsFinishWait = true;
	if (Tells(stage.monster_plot(), egg.IsLoadMonsterPlot, HintPlotType::家园试炼怪物剧情)) return;
	// A stage without a monster goes straight on to its end. Fight type 0 opens a fight against a
	// single monster, any other the line-up.
	if (!egg.IsKillMonster && stage.test_monster_id() != 0)
		return stage.fight_type() == 0 ? InitMonsterInfo() : StartFormationFight();
	if (Tells(stage.end_plot(), egg.IsLoadEndPlot, HintPlotType::家园试炼结束剧情)) return;
	if (!egg.IsGetReward && !stage.award_id().empty() && stage.award_id()[0] != 0) return InitReward();
	NextStage();
}

bool HomeTestPanel::Tells(int plot, bool isTold, HintPlotType type) {
	if (plot == 0 || isTold) return false;
	if (auto story = Open<HintPlotPanel>()) story->Init(plot, 0, type);
	// True even when the panel could not be opened: the step still belongs to the story, and GoOn
	// must not run past it.
	return true;
}

void HomeTestPanel::NextStage() {
	BeginNextStage();
	// A stage without a reward leads straight into the next one. After a reward, the tap on its
	// button runs Init, finds all done, moves the stage on and closes the panel here.
	hasRewarded ? OnClose() : Init();
}

void HomeTestPanel::BeginNextStage() {
	// Everything not named falls back to its default, which clears all flags and the start time:
	// from stage 3 it goes to a fresh stage 4, and only IsResetData is carried over.
	Egg() = {.StateID = Egg().StateID + 1, .IsResetData = Egg().IsResetData};
	if (HomeFunctionPanel::Me) HomeFunctionPanel::Me->UpdateEggImage();
	TaskbarModule::UpdateTaskbarState_Type221();
	TalkingDataMoudle::GameMonitorByKeyValuePair("家园试炼", "阶段", AsText(Egg().StateID));
}

void HomeTestPanel::Frame() {
	if (!isWaiting) return;
	double left = YardDoors::EggWaitLeft();
	if (left <= 0) return Init();
	SetText("State_1/Hint", Format(Word(ReadyIn), Countdown(left)));
}

// The views

void HomeTestPanel::ShowView(const char *view) {
	// The names are compared by their text. An empty one matches none of them, and the line below
	// then hides the frame as well.
	for (std::string_view one : {"State_1", "State_3", "Reward"}) At(one)->Show(one == view);
	At("Ret")->Parent()->Parent()->Show(*view); // frame and backdrop
}

void HomeTestPanel::ShowPicture(int title, const Sprite *picture, std::string_view desc, int caption) {
	ShowView("State_1");
	SetText("State_1/Title", Word(title));
	Find<Image>("State_1/Icon")->sprite = picture;
	SetText("State_1/Desc", DescFormat::GetDesc(desc));
	SetText("State_1/Hint", "");
	SetText("State_1/TrueBtn/Text", Word(caption));
}

void HomeTestPanel::InitEggInfo() {
	ShowPicture(AnEgg, LoadSprite::GetHomeTest(home_Test->res_id()), home_Test->test_desc(), Words::Confirm);
	// Without materials the button hands in at once, which starts the wait; otherwise they are
	// shown first.
	OnClick("State_1/TrueBtn", [this] { Materials(*home_Test).empty() ? HandIn() : InitMaterialUI(); });
}

void HomeTestPanel::InitMaterialUI() {
	ShowView("State_3");
	Find<CostList>("State_3/Materials")->Show(Materials(*home_Test));
	OnClick("State_3/TrueBtn", &HomeTestPanel::HandIn);
	int need = home_Test->level_need(), level = TrialPetLevel();
	At("State_3/Pet")->Show(need >= 0);
	// A negative need asks for no pet, 0 for owning one and more for its level. With a need of 5
	// and a best of 3 the line shows 3 and 5; without a pet it shows 0, not -1.
	if (need < 0) return;
	auto line = Find<CostLine>("State_3/Pet");
	line->Show({PetItem, TrialPet, 1});
	line->OnTap([] {});
	SetText("State_3/Pet/Num", need > 0 ? Word(Level) + Word(Words::Colon) + HaveAndNeed(std::max(level, 0), need)
	                                    : Word(Owned) + Word(Words::Colon) + HaveAndNeed(level >= 0, 1));
}

void HomeTestPanel::HandIn() {
	Costs materials = Materials(*home_Test);
	// Comes before Pay, so nothing is spent when the pet falls short. Without a pet the level is
	// -1, which fails a need of 0 but passes one of -1. A stage without materials does not ask for
	// the pet.
	if (!materials.empty() && TrialPetLevel() < home_Test->level_need())
		return Toast(PetTexts::Name(TrialPet) + Word(TrialPetLevel() < 0 ? Missing : TooYoung));
	if (!materials.Pay()) return Toast(Costs::NotEnough);
	Egg().IsGiveMaterial = true;
	Egg().StateStartTime = TimeFormat::GetNowSecondsTime();
	InvasionRecords::SaveSoon();
	Init();
}

void HomeTestPanel::InitMonsterInfo() {
	auto *kind = CSV::monster_def::Get(home_Test->test_monster_id());
	if (!kind) return OnClose();
	ShowPicture(AnEgg, LoadSprite::GetUnitPicture(kind->res_id()), home_Test->test_monster_desc(), Words::Fight);
	OnClick("State_1/TrueBtn", [this, kind] {
		if (auto fight = Open<SkillSetPanel>())
			fight->Init(Monster::CreateMonster(kind->id(), 0, 1, false, false, 1), 0, false, false,
			            FightType::家园试炼);
		OnClose();
	});
}

void HomeTestPanel::StartFormationFight() {
	constexpr int EggTrial = 2, Won = 1;
	// Captures nothing of the panel, which is closed by the time the fight ends; the flag goes
	// straight into the record. After a defeat it stays unset, so the fight is still to be done.
	auto fought = [](int result) {
		if (result == Won) {
			Egg().IsKillMonster = true;
			Open<HomeTestPanel>();
		}
		LoadPanel::ClosePanel("NewFightPanel");
	};
	std::vector<int> allowed(home_Test->fight_pet_list().begin(), home_Test->fight_pet_list().end());
	// Must be worked out before the list is moved into the call below. The -1 stays in the list
	// that is passed on.
	bool showsHero = !allowed.empty() && allowed[0] == -1;
	if (auto lineUp = Open<AutumnSquarePanel>())
		lineUp->Init_Common(EggTrial, home_Test->test_monster_id(), PetProjectionType::小红龙试炼,
		                    NewFightType::小红龙试炼, fought, std::move(allowed), showsHero, 0, 0, 0);
	OnClose();
}

void HomeTestPanel::InitReward() {
	// This list is only for showing; AddDropProp gives the things themselves, from the same
	// columns.
	Records<PropInfo> awards;
	for (auto [type, id, count] : Costs::Of(home_Test->award_type(), home_Test->award_id(), home_Test->award_num()))
		awards.push_back(PropModule::CreatProp(type, id, count));
	DropModule::AddDropProp(home_Test->award_type(), home_Test->award_id(), home_Test->award_num(), 1, false,
	                        DropPropWay::其他);
	// Set before the save, so that opening the panel again does not give the reward twice.
	// hasRewarded lives only in the panel and makes NextStage close it.
	Egg().IsGetReward = hasRewarded = true;
	InvasionRecords::SaveSoon();
	ShowView("Reward");
	Find<RewardList>("Reward/List")->Show(awards);
	for (const char *button : {"Reward/TrueBtn", "Ret"}) OnClick(button, &HomeTestPanel::Init);
}
