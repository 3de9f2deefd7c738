/*
 * Takes a formation fight from its setup to its result: the simulation works it out, the replay
 * shows it, and the end goes to the hero's hit points and to the mode. Init and
 * FightStartByJsonData both start with Prepare and come to BeginReplay and Watch, Init by way of
 * StartSession and AwaitStart. The end of the replay and the player's skip meet in FightEnd, which
 * the flag `settled` lets through once per session. NextSession needs that flag set and leads back
 * to StartSession, which clears it.
 */
#include "game/fight/replay/NewFightPanel.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/config/GamePara.h"
#include "game/fight/engine/NewFightSkillModule.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/TalismanModule.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/fight/replay/FightTutorials.h"
#include "game/fight/replay/views/FormationBoard.h"
#include "game/fight/replay/views/NewFightAnimationPlay.h"
#include "game/fight/replay/views/NewFightSkillAnimation.h"
#include "game/fight/replay/views/OrderStrip.h"
#include "game/fight/replay/views/OverallBuffs.h"
#include "game/fight/replay/views/UnitCard.h"
#include "game/items/PropInfo.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/WayOut.h"
#include "game/units/Attributes.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/GameEventData.h"
#include "game/world/OpenMap.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/scenes/SceneEventSpeed.h"
#include "game/world/scenes/SceneMapPanel.h"
#include "game/world/scenes/ScenePassModule.h"
#include "tables/instance_def.h"
#include "tables/speed_ratio_def.h"

#include <algorithm>
#include <cmath>

COMPONENT_NAME(NewFightPanel)
SCREEN(NewFightPanel, .parts = {{"Square", Screen::Guided}},
    .world = [] { return NewFightPanel::Me->StopsWorld() ? 0.0f : 1.0f; }, .isFight = true, .settlesDeath = true,
    .hidesHealth = true, .hasMusic = true)

namespace {

enum : int { ToSkills = 79, Fighting = 150, ToBuffs = 1130, RoundIs = 2440, EscapeFailed = 4701, LeaveFight = 6201 };
enum Parameters : int { SecondsBetweenEscapes = 50, ShareOfFallenHero = 53 };
enum Steps : int { TapEnemy = 1011, ReadCard = 1012, AtSpeed = 1013, AtOrder = 1014 };

struct SideHp {
	int64_t left = 0, most = 0;
	// The result stays within 0 and 1: 150 of 100 gives 1, and a side without any hit points gives
	// 0 in place of a division by zero.
	float ShareOf(double amount) const { return most > 0 ? float(std::clamp(amount / double(most), 0.0, 1.0)) : 0; }
};

SideHp GetHpPara(const FightSide &side) {
	SideHp sum;
	ForUnits(side, [&](const FightUnit &unit) {
		bool isHeld = unit.Hp <= 1 && unit.IsAtTheBrink(); // it has fallen, and a side of such units is beaten
		// 120 hit points of 100 count as 100, and -30 count as 0, so neither hides what the other
		// units have left. A held unit adds nothing here but still its MaxHp to `most`, so the bar
		// does not shrink to the survivors.
		sum.left += isHeld ? 0 : std::max(std::min(unit.Hp, unit.MaxHp), 0);
		sum.most += unit.MaxHp;
	});
	return sum;
}

} // namespace

// Opening

void NewFightPanel::Created() {
	board = Find<FormationBoard>("Square");
	order = Find<OrderStrip>("Order");
	card = Find<UnitCard>("UnitInfo");
	StopBtn = At("Order/StopBtn");
	PassBtn = At("Pass");
	At("UnitInfo/Attrib/Switch")->Show(true);
	OnClick("Ret", &NewFightPanel::OnClickRet);
	OnClick("Order/StopBtn", &NewFightPanel::OnClickStopBtn);
	OnClick("Pass", &NewFightPanel::onClickPass);
	OnClick("Speed", &NewFightPanel::OnClickSpeedBtn);
	OnClick("StopUI/Start", &NewFightPanel::OnClickContinue);
	OnClick("StopUI/Stop", &NewFightPanel::OnClickQuitBtn);
	// The answer is taken before anything is closed, since afterwards neither would be shown. The
	// pause menu goes first; the card is closed only when that menu is not up.
	node->Add<OpenPart>()->close = [this] {
		bool isPaused = At("StopUI")->Shown(), isOpen = isPaused || card->node->Shown();
		isPaused ? OnClickContinue() : card->Close();
		return isOpen;
	};
	OnClick("UnitInfo/Attrib/Switch", &NewFightPanel::OnClickInfoSwitch);
	OnClick("Capture", [this] {
		// Until Prepare has run there is no mode, and after the settlement there is nobody left to
		// capture.
		if (mode && mode->capture && !settled) mode->capture(*this);
	});
	SceneEventSpeed::UpdateSpeed(SceneEventSpeed::ByAnything);
	if (AudioPanel::Me) AudioPanel::Me->SetEventBGAudio("Fight");
}

void NewFightPanel::Init(int lv, std::shared_ptr<NewFightData> data, NewFightType type, int FightMaxNum,
                         EndCallback callback, Records<PropInfo> usedProps, int otherPara) {
	// Prepare resets the length of the run and the callback, so both are set after it; set earlier
	// they would be lost.
	Prepare(std::move(data), type, lv, otherPara);
	FightMaxSession = FightMaxNum;
	fightEndCallback = std::move(callback);
	usePropList = std::move(usedProps);
	StartSession();
	if (mode->opened) mode->opened(*this);
}

void NewFightPanel::FightStartByJsonData(std::shared_ptr<NewFightData> data, const Json &json) {
	Prepare(std::move(data), NewFightType::巅峰对决, 0, 0);
	// The course of the fight is read here rather than simulated, so this path skips AwaitStart
	// with its preloading, hints and tutorial.
	if (!fight->AnalyzeFightProcessJson(json)) return Leave();
	// Prepare has cleared the flag and BeginReplay passes it on to the replay, so it has to be set
	// between the two.
	isFromDocument = true;
	InitSquare();
	BeginReplay();
	Run(Watch());
	if (mode->opened) mode->opened(*this);
}

void NewFightPanel::Prepare(std::shared_ptr<NewFightData> data, NewFightType type, int lv, int otherPara) {
	StopAll();
	OnClickContinue();
	// The replay works on `*fight`, so it goes before the simulation is replaced below. StopAll
	// comes earlier still, because a running Watch waits on that replay.
	replay = nullptr;
	mode = &FightMode::For(type);
	fight = std::make_unique<FightSimulation>(std::move(data), type, lv, otherPara);
	// Taken once for a whole run, whereas StartSession takes sessionStartHp anew for each fight.
	heroStartHp = PlayerData::GetHero()->Hp;
	FightMaxSession = 1;
	FightNowSession = 0;
	fightEndCallback = nullptr;
	settled = isFromDocument = false;
	PassBtn->Show(false);
	Find<Image>("Image")->sprite = LoadSprite::GetNewFightType(mode->backdrop());
	board->ShowCells(mode->showsCells);
	board->showsHp = true;
	// Comes after mode and fight are set, since it reads the one and writes into the data of the
	// other.
	ApplySpeed();
}

void NewFightPanel::ReStartFight(int FightNum) {
	if (!fight || !settled) return;
	FightMaxSession = FightNum;
	// FightEnd counts up, so after ReStartFight(5) the hint reads 0/5 during the first fight and
	// 1/5 once it is over.
	FightNowSession = 0;
	NextSession();
}

void NewFightPanel::NextSession() {
	if (!settled || !mode->nextEnemy) return;
	// The old replay goes before the mode changes the enemy, so nothing shows the new units by the
	// old course. Meanwhile FightRound() is 1. Leftover buffs are cleared before MakeReady
	// prepares the next simulation.
	replay = nullptr;
	mode->nextEnemy(*this);
	NewFightTypeModule::ClearUnitBuff(*Data());
	fight->MakeReady();
	StartSession();
}

void NewFightPanel::StartSession() {
	settled = false;
	sessionStartHp = PlayerData::GetHero()->Hp;
	// Looked up before the fight can change anything. ResetHeroHp writes nothing back for a hero
	// who was already down here.
	isHeroUp = false;
	ForUnits(Data()->HeroSquareDic, [&](const FightUnit &unit) {
		isHeroUp |= unit.UnitType == UnitTypes::Hero && unit.Hp > 0;
	});
	// Keeps SecondsShown() at -1 until Watch sets the time, so the wait before an escape starts
	// again with each session.
	FightStartTime.reset();
	InitSquare();
	Run(AwaitStart());
}

Task NewFightPanel::AwaitStart() {
	// The whole fight is worked out before the replay is made, which only shows what is already
	// decided.
	co_await fight->PreloadFightProgress();
	fight->ClearPreFightData();
	BeginReplay();
	co_await Frames(2);
	// One that was told before lies below, where no tap ends it.
	if (HintPlotPanel::Me && HintPlotPanel::Me->node->Order() < node->Order())
		HintPlotPanel::Me->node->SetOrder(node->Order());
	co_await Until([] { return !HintPlotPanel::Me; });
	TalismanModule::BlessingTips(fight->fightType);
	TalismanModule::EnhanceHint(fight->fightType);
	// The flag is set by the tutorial's finish handler, so the tutorial comes up until it has been
	// completed once. The replay waits until the guide is gone.
	if (mode->hasTutorial && !GameInfoData::Me->newFightTypeSystem->IsFinishFightGuide) {
		GuidePanel::Begin(FightTutorials::OfFight);
		TalkingDataMoudle::GameEventMonitor("新战斗战斗引导");
		co_await Until([] { return !GuidePanel::Me; });
		TalkingDataMoudle::GameEventMonitor("新战斗战斗引导完成");
	}
	co_await Watch();
}

void NewFightPanel::BeginReplay() {
	auto roundBegan = [this] {
		ShowRound();
		order->SetOrder(*fight, FightRound());
		SetHp(); // shields and effects may have run out
		KeepCardTrue();
	};
	auto hpChanged = [this] {
		ResetHeroHp(1); // he is not dead before the fight is lost, nor would a game that ends here find him so
		SetHp();
		KeepCardTrue();
	};
	// The callbacks hold `this` and are called as the replay goes on, so it must not outlive the
	// panel, which owns it.
	replay = std::make_unique<FightReplay>(
	    *fight, !isFromDocument,
	    FightReplay::Stage{At("SkillAnimation"), roundBegan, hpChanged, [this] { ToShowOverallBuff(); }});
	// ApplySpeed reaches only a replay that exists, so a new one has to be given the present speed
	// here.
	replay->AnimationSpeedPara = AnimationSpeedPara;
	NewFightSkillModule::NowRoundNum = 0;
	// Called by hand to fill the display before the replay's first action. It comes after `replay`
	// is assigned, because the round and the shields are read from there.
	roundBegan();
	ToShowOverallBuff();
}

// The clock starts with the first action, not with the opening of the screen, so time spent on
// hints and the tutorial does not count towards an escape. A skip stops this task and calls
// FightEnd itself.
Task NewFightPanel::Watch() {
	FightStartTime = Clock::Game();
	co_await replay->Play();
	FightEnd();
}

void NewFightPanel::Frame() {
	// Stands before the test for the replay, so a tap can move the guide on while nothing is being
	// played.
	if (Input::Down() && GuidePanel::Me) OnClickBG();
	if (!replay) return;
	order->Follow(replay->FightTimes, AnimationSpeedPara);
	StopBtn->Show(mode->canPause && FightMode::FromPauseOn(*this));
	// Once shown the button stays, and the mode is not asked again. Prepare hides it, StartSession
	// does not, so it lasts through the sessions of a run.
	if (!PassBtn->Shown() && mode->offersSkip && mode->offersSkip(*this)) PassBtn->Show(true);
}

double NewFightPanel::SecondsShown() const { return FightStartTime ? Clock::Game() - *FightStartTime : -1; }

// The tutorial

Vec3 NewFightPanel::GetGuidePosition(int GuideID) const {
	switch (GuideID) {
	case FightTutorials::OfFight: return PositionOf(At("Hp/PlayerHp"));
	// Both steps point at the first unit of the enemy team: the one to be tapped, whose card is
	// then to be read.
	case TapEnemy:
	case ReadCard: return PositionOf(At("Square/MonsterTeam")->Child(0));
	case AtSpeed: return PositionOf(At("Speed"));
	case AtOrder: return PositionOf(At("Order"));
	default: return PositionOf({});
	}
}

void NewFightPanel::OnClickBG() {
	int step = FightTutorials::Step();
	// A tap anywhere moves steps 1010, 1012, 1013 and 1014 on. 1011 is left out, because there a
	// tap elsewhere must not pass for a tap on the enemy. The caller has made sure that
	// GuidePanel::Me is set.
	if (step >= FightTutorials::OfFight && step <= AtOrder && step != TapEnemy) GuidePanel::Me->NextGuide();
}

// What is shown

void NewFightPanel::InitSquare() {
	auto bringToLife = [this](NodeRef view, const std::shared_ptr<FightUnit> &unit) {
		// View and unit are captured by value; the copied shared pointer keeps the unit alive as
		// long as the button can be clicked.
		view->Add<Button>()->click.Add([=, this] { OnClickUnitItem(view, unit); });
		view->Add<NewFightAnimationPlay>()->Init(Data(), unit, At("Hints"));
	};
	for (bool players : {true, false}) board->Show(Data(), players, "", bringToLife);
	// The card may still show a unit of the fight before.
	card->Close();
	ShowFightHint();
	ShowRound();
	SetHp();
}

void NewFightPanel::ShowRound() {
	SetText("RoundNum", Format("{0}{1}/{2}", Word(RoundIs), FightRound(), FightSimulation::MostRounds));
}

void NewFightPanel::ShowFightHint() {
	std::string run =
	    Format("{0}{1}/{2}{3}", Word(Words::OpenBracket), FightNowSession, FightMaxSession, Word(Words::CloseBracket));
	SetText("FightHint", Word(Fighting) + (FightMaxSession > 1 ? run : ""));
}

// A side with 300 of 1200 left gives 0.25. Units held at the brink count as fallen, so 0 means a
// beaten side, which is what OnClickRet tests for.
float NewFightPanel::ShareLeft(bool players) const {
	SideHp hp = GetHpPara(Data()->Side(players));
	return hp.ShareOf(double(hp.left));
}

void NewFightPanel::SetHp() {
	for (bool players : {true, false}) {
		const FightSide &side = Data()->Side(players);
		SideHp hp = GetHpPara(side);
		// Shields depend on the round and the number of actions shown, so without a replay there
		// are none. The bar measures them against the side's full hit points: a shield of 300 on
		// 1200 fills a quarter, and one above 1200 fills it whole.
		float shield =
		    replay ? FightSimulation::StatisticalAllShildData(side, FightRound(), replay->NumberOfActions) : 0;
		NodeRef bar = At(players ? "Hp/PlayerHp" : "Hp/MonsterHp");
		bar->Find<Image>("Image")->fill.amount = hp.ShareOf(double(hp.left));
		bar->Find<Image>("Shield")->fill.amount = hp.ShareOf(shield);
		bar->Find<Text>("Text")->text = Format("{0}/{1}", hp.left, hp.most);
		bar->Find<Text>("ShieldText")->text = shield > 0 ? AsText(Truncate(shield)) : "";
	}
	if (mode->showCapture) mode->showCapture(*this);
}

void NewFightPanel::ToShowOverallBuff() {
	for (const char *side : {"OverallBuff/Hero", "OverallBuff/Monster"})
		Find<OverallBuffs>(side)->Show(*fight, fight->fightType, FightRound(), card);
}

void NewFightPanel::ShowCamps(const std::string &left, const std::string &right, bool ownIsLeft) {
	At("Camp")->Show(true);
	At("Camp/Left")->Show(ownIsLeft);
	At("Camp/Right")->Show(!ownIsLeft);
	SetText("Camp/LeftNickname", left);
	SetText("Camp/RightNickname", right);
}

void NewFightPanel::OnClickUnitItem(NodeRef view, const std::shared_ptr<FightUnit> &unit) {
	// Toggle stands last because it changes the card; a tap on a fallen unit must leave the card
	// as it is.
	if (!replay || unit->Hp < 1 || !card->Toggle(view)) return;
	clickUnit = unit;
	clickedView = view;
	showsSkills = false;
	ShowUnitPage();
}

/// The fight goes on while the card is read.
void NewFightPanel::KeepCardTrue() {
	if (!clickUnit || !card->IsOpenAt(clickedView)) return;
	// The same limit as in OnClickUnitItem: a card that could not be opened now does not stay open
	// either.
	clickUnit->Hp < 1 ? card->Close() : ShowUnitPage();
}

void NewFightPanel::OnClickInfoSwitch() {
	if (GuidePanel::Me || !clickUnit || !replay) return;
	card->KeepOpen();
	showsSkills = !showsSkills;
	ShowUnitPage();
}

void NewFightPanel::ShowUnitPage() {
	UnitCard::Values values = UnitCard::ValuesOf(*Data(), *clickUnit);
	if (showsSkills)
		card->ShowSkills(*clickUnit, values.attack);
	else
		card->ShowBuffs(clickUnit->BuffList, clickUnit->passiveEffectsDatas, FightRound(), replay->NumberOfActions);
	values.attack += FightSimulation::AngerAddNum(*clickUnit, Attributes::AllAttacks, values.attack);
	values.defence += FightSimulation::AngerAddNum(*clickUnit, Attributes::AllDefences, values.defence);
	card->ShowValues(values);
	// The button names the page it leads to, not the one shown.
	SetText("UnitInfo/Attrib/Switch/Text", Word(showsSkills ? ToBuffs : ToSkills));
}

// Speed and pause

void NewFightPanel::ApplySpeed() {
	// The data gets the mode's own speed, and only the display gets the one the player chose. With
	// a base of 1.5 and a ratio of 2 the data holds 1.5, the replay runs at 3, an AnimationTime is
	// a third and the label reads x3.
	Data()->AnimationSpeedPara = mode->baseSpeed;
	AnimationSpeedPara = mode->baseSpeed * SceneEventSpeed::GetSpeedPara(mode->speeds);
	// Written as a negation so that a NaN is caught as well; it also keeps the division below from
	// meeting a zero.
	if (!(AnimationSpeedPara > 0)) AnimationSpeedPara = mode->baseSpeed; // nothing would ever end
	if (replay) replay->AnimationSpeedPara = AnimationSpeedPara;
	NewFightAnimationPlay::AnimationSpeed = AnimationSpeedPara;
	NewFightSkillAnimation::AnimationTime = 1 / AnimationSpeedPara;
	SetText("Speed/Text", Format("x{0}", Truncate(std::nearbyint(AnimationSpeedPara))));
	if (AudioPanel::Me) AudioPanel::Me->SetEventSoundSpeed(AnimationSpeedPara);
}

void NewFightPanel::OnClickSpeedBtn() {
	auto *row = mode && !GuidePanel::Me ? CSV::speed_ratio_def::Get(mode->speeds) : nullptr;
	if (!row) return;
	auto *chosen = GameInfoData::Me->eventSpeedUpInfoDic.Find(AsText(mode->speeds));
	if (!chosen) return Toast(DescFormat::GetDesc(row->speed_tips()));
	int &step = (*chosen)->SetIndex;
	// `step` is a reference, so the choice is kept in the record. It runs from 0 up to the smaller
	// of the two limits and back: with three ratios and UnLockIndex 2 it goes 0, 1, 2, 0.
	step = step < std::min(int(row->speed_ratio().size()), (*chosen)->UnLockIndex) ? step + 1 : 0;
	ApplySpeed();
}

void NewFightPanel::OnClickStopBtn() {
	if (GuidePanel::Me || !mode || settled) return;
	pause.Begin();
	card->Close();
	At("StopUI")->Show(true);
	At("StopUI/Stop")->Show(mode->offersQuit ? mode->offersQuit(*this) : OffersEscape());
	// The label has to follow the same cases as OnClickQuitBtn: a reported fight is skipped to its
	// end, otherwise the mode's own way out comes first and Escape last.
	bool goesToEnd = fight->IsReported() || mode->quit == FightMode::Skip;
	SetText("StopUI/Stop/Text", Word(goesToEnd ? Words::Skip : LeaveFight));
}

void NewFightPanel::OnClickContinue() {
	// Prepare and FightEnd call this too, whether or not the fight is paused.
	pause.End();
	At("StopUI")->Show(false);
}

// Leaving before the end

void NewFightPanel::OnClickQuitBtn() {
	// Time has to run again whatever follows, since after a failed escape the fight simply goes
	// on.
	OnClickContinue();
	if (!mode || settled) return;
	fight->IsReported() ? onClickPass() : mode->quit ? mode->quit(*this) : Escape();
}

bool NewFightPanel::OffersEscape() const {
	bool hasJustFailed = EscapeFailTime && Clock::Game() - *EscapeFailTime < GamePara(SecondsBetweenEscapes);
	// A wait of -1 means no escape at all and needs its own test: SecondsShown() is -1 before the
	// first action, so the comparison alone would hold. A wait of 0 opens with the first action.
	return mode->escapeWait() != -1 && SecondsShown() >= mode->escapeWait() && !hasJustFailed;
}

void NewFightPanel::Escape() {
	// He gets away only if the draw lies below the chance; as the draw is at least 1, a chance of
	// 1 or less fails each time. The time of the failure hides the button for a while.
	if (mode->escapeChance() <= Random::Range(1, FightMode::Certain)) {
		EscapeFailTime = Clock::Game();
		return Toast(Format(Word(EscapeFailed), GamePara(SecondsBetweenEscapes)));
	}
	Toast(GotAway);
	GetAway();
}

void NewFightPanel::GetAway() {
	constexpr int NotFought = 4;
	// The callback is taken out before it is called, so it cannot be called a second time.
	if (auto ended = std::exchange(fightEndCallback, nullptr)) ended(NotFought); // what he used is gone all the same
	// The order matters: this may write 0 for a hero who is down, and RaiseFallenHero acts only on
	// what is written.
	ResetHeroHp();
	RaiseFallenHero();
	ShowHeroHp();
	Leave();
}

bool NewFightPanel::Shows(NewFightType type) { return Me && Me->fight && Me->fight->fightType == type; }

void NewFightPanel::Leave() { LoadPanel::ClosePanel(node); }

/// A fight that counts already ends with its settlement, and so does one in which nobody is left to get him away. From
/// any other he gets away alive, also while he is down and his companions fight on.
void NewFightPanel::OnClickRet() {
	if (GuidePanel::Me) return;
	// After the settlement isOpen is false, and with it woundsHim, so the button then only closes
	// the screen.
	bool isOpen = fight && !settled, woundsHim = isOpen && mode->leavesWounds;
	if (isOpen && (fight->IsReported() || (woundsHim && ShareLeft(true) <= 0))) return onClickPass();
	woundsHim ? GetAway() : Leave();
}

void NewFightPanel::onClickPass() {
	// FightEnd uses the replay without a test, so there is nothing to skip to before BeginReplay.
	if (GuidePanel::Me || !replay || settled) return;
	StopAll();
	FightEnd();
}

// The hero's hit points

void NewFightPanel::ResetHeroHp(int least) const {
	if (!mode->leavesWounds || !isHeroUp) return;
	// The result lies between `least` and what he had before the run. With 400 at the start, a
	// unit at 500 gives 400, and one at -20 gives 0, or 1 while the replay is running.
	ForUnits(Data()->HeroSquareDic, [&](const FightUnit &unit) {
		if (unit.UnitType == UnitTypes::Hero)
			PlayerData::GetHero()->Hp = std::min(double(std::max(unit.Hp, least)), heroStartHp);
	});
}

void NewFightPanel::RestoreHero() const { PlayerData::GetHero()->Hp = heroStartHp; }

void NewFightPanel::RaiseFallenHero(std::optional<float> share) const {
	HeroInfo &hero = *PlayerData::GetHero();
	if (hero.Hp > 0) return;
	// With 200 at the start and a share of 0.3 he gets 60; with 2 it would be 0.6, which is lifted
	// to 1 so that he does not count as fallen again.
	hero.Hp = std::max(heroStartHp * (share ? *share : GamePara(ShareOfFallenHero)), 1.0);
	hero.IsCanSceneMapFight = false;
}

void NewFightPanel::ShowHeroHp() {
	if (MainPanel::Me) MainPanel::Me->UpdateAttrib_Hp(-1);
}

// The end

void NewFightPanel::FightEnd() {
	if (std::exchange(settled, true)) return;
	OnClickContinue();
	card->Close();
	// After a skip the units still stand as they did in the middle of the fight. They must reach
	// their final state before the hit points are written back and shown. Here `least` is 0, so a
	// death now counts.
	replay->JumpToEnd();
	ResetHeroHp();
	SetHp();
	FightNowSession++;
	ShowFightHint();
	if (AudioPanel::Me) AudioPanel::Me->SetNewFightResultSound(fight->FightResult);

	if (IsWon() && TimeSchedule::Me) TimeSchedule::Me->NeedSaveFile(); // nobody would like to win it again
	// A mode that returns true takes over the rest: the win is not counted, nothing is reported
	// and no settlement opens from here.
	if (mode->handsOver && mode->handsOver(*this)) return;
	if (IsWon()) CountWin();
	TellOfEnd();
	if (mode->settle) mode->settle(*this);
	OpenMap::Refresh(); // what stands there may depend on the fight
}

void NewFightPanel::CountWin() const {
	constexpr int QuickWin = 3; // rounds
	int layer = fight->FightLayerID;
	if (mode->passesEvent && layer != 0) ScenePassModule::EventPass(layer);
	// A win in three rounds is noted for the layer, one in four leaves the record alone. After the
	// minimum the entry is not above the rounds of this win.
	if (mode->notesRounds && fight->RoundNum <= QuickWin) {
		Counts &fewest = PlayerData::Me->explorationSchedule->PassEventIDForRound;
		fewest.Add(AsText(layer), fight->RoundNum);
		fewest[AsText(layer)] = std::min(fewest[AsText(layer)], fight->RoundNum);
	}
	if (mode->monstersGrow) fight->MonsterGrow();
}

void NewFightPanel::TellOfEnd() const {
	constexpr int LavaBoss = 4000018;
	int enemy = Data()->MonsterGatherID;
	if (fight->FightLayerID == LavaBoss)
		TalkingDataMoudle::GameMonitorByKeyValuePair("熔岩", IsWon() ? "击败Boss" : "Boss挑战失败", "*");
	if (!IsWon() && mode->tellsDefeat) GameInfoData::Me->noviceBenefit->PushTrigger_FailFight(enemy);

	auto *scene = CSV::instance_def::Find(PlayerData::GetHero()->MoveState.StartPlaceID);
	// The place where he started need not have a row in the table, and the scene's panel may be
	// closed. Of a name such as `Cave#2` only `Cave` is reported.
	if (scene && SceneMapPanel::Me && mode->reportsScene)
		TalkingDataMoudle::GameMonitorByKeyValuePair(Split(scene->instance_name(), "#")[0],
		                                             AsText(enemy) + (IsWon() ? "_胜利" : "_失败"), "*");
}
