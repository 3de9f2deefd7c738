#include "game/modes/wheelbattle/WheelBattleSquarePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/modes/wheelbattle/BuddyResumePanel.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/modes/wheelbattle/WheelStages.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/wheel_battle_def.h"

#include <algorithm>

namespace WheelBattle {

COMPONENT_NAME(WheelBattleSquarePanel)
SCREEN(WheelBattleSquarePanel, .hidesHealth = true, .hasMusic = true)

namespace {

enum : int { ResetEnemy = 2748, AskReset = 2749, IsHurt = 2760, WhoMayFight = 2774, SomeAreDown = 15525 };
constexpr auto Board = PetProjectionType::车轮战;
constexpr int LeastLevel = 5;

void Note(std::string_view what) { TalkingDataMoudle::GameMonitorByKeyValuePair("车轮战", what, "*"); }

const WheelStages::Row *Stage() {
	return WheelStages::GetTab(WheelBattle::Instance->currentLayer, WheelBattle::Instance->currentLevel);
}

} // namespace

void WheelBattleSquarePanel::Created() {
	SquareBase::Created();
	heroPart = HeroPart::Removable;
	auto bind = [this](const char *path, int word, std::function<void()> act) {
		SetText(Format("{0}/Text", path), Word(word));
		OnClick(path, std::move(act));
	};
	bind("BuddyResume", Words::Revive, [] { Open<BuddyResumePanel>(); });
	bind("ResetMonsterBtn", ResetEnemy, [] {
		if (auto question = Open<SmallHintPanel>())
			question->Init(Word(Words::Note), Word(AskReset), [] {
				if (Me) Me->OnClickResetMonster();
			});
	});
	SetText("LvLimitHint", Format("{0}≥{1}", Word(WhoMayFight), LeastLevel));
	SetText("SuggestHint", Word(IsHurt));
	UpdateChains::dateChanged->Add(*this, [this] { BeginAnew(); });
	Note("进入布阵界面");
}

void WheelBattleSquarePanel::Init() {
	newFightType = NewFightType::车轮战;
	projectionType = Board;
	lineUp.PetLimitNum = 6;
	InitFightData();
	ShowStage();
}

void WheelBattleSquarePanel::ShowStage() {
	if (auto *stage = Stage()) SetText("Level", WheelStages::NameOf(*stage));
	ShowOldWounds();
}

/// Another week may have healed everybody and begun with another stage.
void WheelBattleSquarePanel::BeginAnew() {
	InitMonsterUnit();
	Changed();
	ShowEnemy();
	ShowStage();
}

void WheelBattleSquarePanel::ShowOldWounds() {
	for (const char *part : {"ResetMonsterBtn", "SuggestHint"}) At(part)->Show(WheelBattle::Instance->HasMonsterData());
}

void WheelBattleSquarePanel::InitMonsterUnit() {
	auto *stage = Stage();
	if (!stage) return;
	NewFightTypeModule::InitMonsterUnit_2(
	    *newFightData, stage->monster_gather_id(),
	    {stage->growth_coefficient1(), stage->growth_coefficient2(), stage->growth_coefficient3()}, stage->grade());
	WheelBattle::Instance->ChallengeBefore(*newFightData);
}

void WheelBattleSquarePanel::OnClickResetMonster() {
	WheelBattle::Instance->ResetMonsterData();
	BeginAnew();
	Note("初始怪物");
}

bool WheelBattleSquarePanel::IsAlive(const Member &member) {
	constexpr double Dead = 0.00001;
	if (member) return PetData::HpLeft(*member, Board) > Dead;
	const std::string *left = PlayerData::GetHero()->ProjectionHpDataDic.Find(KeyOf(Board));
	return !left || ToFloat(*left) > Dead;
}

/// Only where he was left.
void WheelBattleSquarePanel::LoadHero() {
	const std::string *place = PlayerData::GetHero()->ProjectionDataDic.Find(KeyOf(Board));
	if (place && IsAlive(nullptr)) lineUp.Put(nullptr, BoardCell::Read(*place));
}

bool WheelBattleSquarePanel::IsListed(const Pet &pet) const {
	return SquareBase::IsListed(pet) && pet.StarStrengthenLV >= LeastLevel;
}

bool WheelBattleSquarePanel::IsAnybody(bool alive) const {
	auto counts = [&](const Member &one) { return (!one || IsListed(*one)) && IsAlive(one) == alive; };
	return counts(nullptr) || std::ranges::any_of(*PetList, counts);
}

int WheelBattleSquarePanel::WhyNobodyElse() const {
	constexpr int AreBelowLevel = 17785;
	if (IsAnybody(false)) return SomeAreDown;
	bool isAnybodyBelow =
	    std::ranges::any_of(*PetList, [this](auto &pet) { return SquareBase::IsListed(*pet) && !IsListed(*pet); });
	return isAnybodyBelow ? AreBelowLevel : SquareBase::WhyNobodyElse();
}

void WheelBattleSquarePanel::Revived() { Changed(); }

void WheelBattleSquarePanel::OnClickFightBtn() {
	if (!IsHaveHeroUnit()) return Toast(IsAnybody(true) ? int(Words::NobodyFights) : int(SomeAreDown));
	if (!Stage()) return;
	Commit();
	InitMonsterUnit();
	WheelBattle::Instance->FightBegins();
	StartFight(0, NewFightType::车轮战);
	LoadPanel::ClosePanel("WheelBattleChallengePanel");
}

} // namespace WheelBattle
