/*
 * Puts an EventFight on the screen and gives it pictures, sounds and texts. Both Init methods go
 * through Begin, which prepares the fight, ties the three pictures to it and starts it as a task.
 * The fight then calls back through the EventStage methods overridden here, while Frame draws the
 * health bars from its present numbers. The pictures in turn report strikes and revivals to the
 * fight. Everything rests on the one `fight` member, and before Begin has succeeded it may have no
 * opponent, which several methods check.
 */
#include "game/fight/encounters/FightEventPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/fight/FightDefeat.h"
#include "game/fight/encounters/fight/FightVictory.h"
#include "game/fight/encounters/fight/StoryFight.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/fight/encounters/rules/SkillCards.h"
#include "game/fight/encounters/views/EventLog.h"
#include "game/fight/encounters/views/HeroActionAnimation.h"
#include "game/fight/encounters/views/SkillAnimation.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/items/PropType.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/Screen.h"
#include "game/units/HeroInfo.h"
#include "game/units/MonsterInfo.h"
#include "tables/pet_def.h"
#include "tables/skill_passivity_def.h"

COMPONENT_NAME(FightEventPanel)
SCREEN(FightEventPanel, .world = Screen::SlowAsFight, .isFight = true, .settlesDeath = true, .haltsHero = true,
       .hasMusic = true)

namespace {

// Ids for Word. The four from FightOn to FightSeries that go to SetBtn are the texts of the
// buttons.
enum FightText : int { RoundNumber = 15, FightOn = 148, RunAway = 149, Fighting = 150, FightSeries = 152, Fed = 15580 };

constexpr int AllUnits[] = {EventUnit::Hero, EventUnit::Pet, EventUnit::Monster};
constexpr int FirstPetPicture = 11000, LastPetPicture = 12000; ///< these look to the right, all others to the left

using Voice = void (AudioPanel::*)(std::string_view);

/// The hero has the voice of his role, all others that of their size.
void PlayVoice(const EventFight &fight, int unit, Voice ofHero, Voice ofPet, Voice ofMonster) {
	// The three member pointers let blows and injuries share this choice of voice. Without an
	// audio panel, or for a pet that has no row, there is silence.
	if (!AudioPanel::Me) return;
	AudioPanel &audio = **AudioPanel::Me;
	if (unit == EventUnit::Monster) {
		(audio.*ofMonster)(AsText(MonsterKind::Of(*fight.Minfo)->size));
	} else if (unit != EventUnit::Pet) {
		(audio.*ofHero)(AsText(PlayerData::GetHero()->ID));
	} else if (auto *kind = CSV::pet_def::Find(fight.units.pet->ID)) {
		(audio.*ofPet)(AsText(kind->size()));
	}
}

} // namespace

void FightEventPanel::Created() {
	EventScreen::Created();
	OnClick("Fail", [this] { FightDefeat(fight).Leave(); });
	SetText("Title", Word(Words::Fight));
	// An aid can arrive while the screen is open, so the gear lines are written again. It may also
	// come before any fight, which SetEquipInfo allows for.
	Aids::given->Add(*this, [this](AdvertisementType) { SetEquipInfo(); });
}

void FightEventPanel::Init(int EventID, std::shared_ptr<MonsterInfo> mInfo, bool IsCryptMonster, bool IsRescoureMonster,
                           int SetFightTimes, FightType fightType) {
	// The beginning is reported only for a fight that could be prepared, and only on this way in;
	// the other Init reports none.
	if (Begin({EventID, mInfo, IsCryptMonster, IsRescoureMonster, SetFightTimes, fightType})) fight.ReportBeginning();
}

void FightEventPanel::Init(std::shared_ptr<MonsterInfo> mInfo, int DropID, FightType fightType,
                           std::function<void(int)> CallBack) {
	Begin({.monster = mInfo, .type = fightType, .dropID = DropID, .onWon = CallBack});
}

bool FightEventPanel::Begin(const FightRequest &request) {
	// Ends what this panel still runs, or the task of an earlier fight would go on working on the
	// same `fight` member.
	StopAll();
	SkillCards::TeachPet(); // it may be another one than in the last fight
	if (!fight.Prepare(request)) {
		LoadPanel::ClosePanel(node);
		return false;
	}
	if (AudioPanel::Me) AudioPanel::Me->SetEventBGAudio("Fight");
	// Kept for the whole fight: Frame measures the hero's bar against his limit at the beginning,
	// even if it changes on the way.
	heroMaxHP = fight.units.GetUnitMaxHp(EventUnit::Hero);
	for (int unit : AllUnits) {
		auto picture = GetHeroActionAnimation(unit);
		// Returns a reference, hence the `auto &`: the picture works on the fight's own state and
		// not on a copy.
		picture->skillState = [ this, unit ]() -> auto & { return fight.units.GetUnitSkillEffectState(unit); };
		// The fight brings a unit back only when its picture says that it is time.
		picture->onRevived = [this, unit](int skill) { fight.skills.UnitReLive(unit, skill); };
		picture->onStrike = [this, unit] { AttAudio(unit); };
	}
	SetSpeedBtn();
	// Comes last, because the fight uses the pictures and their callbacks as soon as it runs.
	Run(fight.Run());
	return true;
}

// Stays with the prepared fight. Begin is not called again, so the callbacks and heroMaxHP remain
// from the first run.
void FightEventPanel::Repeat(int times) { Run(fight.RunAgain(times)); }

/// Who runs away keeps his wounds.
void FightEventPanel::Hidden() {
	Dialog::Hidden();
	if (PlayerData::Me->handyManSystem->HeroHp != 0) PlayerData::Me->handyManSystem->HeroHp = 0;
}

void FightEventPanel::Leave() {
	LoadPanel::ClosePanel("FightEventPanel");
	if (fight.Minfo) FightVictory(fight).Leave();
}

int FightEventPanel::SpeedKind() { return EventKind::Fight; }

void FightEventPanel::RunawayEventMonitor() {
	if (fight.Minfo && fight.Minfo->IsBoss)
		TalkingDataMoudle::GameEventFail(fight.units.GetFightName(EventUnit::Monster), "逃跑");
	// Where being beaten costs nothing, running costs no health either.
	bool isOfStory =
	    fight.ThisFightType == FightType::地图元件 && fight.Minfo && StoryFight::IsHarmless(fight.Minfo->ID);
	// Restores him in two cases: a story monster that is harmless, for which both the type and the
	// monster count, and any fight of the second type, whoever the opponent is.
	if (isOfStory || fight.ThisFightType == FightType::活动挑战) fight.RestoreHero();
}

// The fighters

Ref<HeroActionAnimation> FightEventPanel::GetHeroActionAnimation(int unit) const {
	// Whatever is neither hero nor pet gets the monster's picture.
	return Find<HeroActionAnimation>(unit == EventUnit::Hero  ? "FightScene/Hero"
	                                 : unit == EventUnit::Pet ? "FightScene/Pet"
	                                                          : "FightScene/Monster");
}

/// Null for what is fought under the sky: there the map shows where.
const Sprite *FightEventPanel::Underground() const {
	// The crypt is asked first, so it decides the background whatever the type of the fight.
	if (fight.MonsterIsCryptMonster) return LoadSprite::GetEventBG("Crypt");
	return fight.ThisFightType == FightType::科技迷城事件 ? LoadSprite::GetEventBG("Pit") : nullptr;
}

void FightEventPanel::ShowOpponent() {
	// Runs for each new opponent, so the reward and the log of the one before have to go first.
	At("Reward")->Show(false);
	log->Clear();
	const Sprite *cave = Underground();
	ShowPlace(cave);
	// There is no weather underground.
	At("Weather")->Show(!cave);
	GetHeroActionAnimation(EventUnit::Hero)->Dress(SkinInfo::FightingPicture());
	ShowWeapon();

	MonsterKind kind = *MonsterKind::Of(*fight.Minfo);
	auto monster = GetHeroActionAnimation(EventUnit::Monster);
	// A boss has his own set of pictures and is dressed without a direction or a bar height. For
	// the others the second argument is true from 11000 to 12000, both included.
	if (kind.isBoss)
		monster->Dress(LoadSprite::GetBossPicture(kind.picture));
	else
		monster->Dress(LoadSprite::GetRoundMonsterPicture(kind.picture),
		               kind.picture >= FirstPetPicture && kind.picture <= LastPetPicture, kind.barHeight);
	GetHeroActionAnimation(EventUnit::Pet)->DressAsPet(*fight.units.pet);
}

/// What the hero holds.
void FightEventPanel::ShowWeapon() {
	auto picture = Find<Image>("FightScene/Hero/Weapon");
	// The first piece of gear is the weapon; an ID of 0 means empty hands, and then the picture is
	// hidden and keeps its old sprite.
	int weapon = HeroInfo::EquipArray()[0].ID;
	picture->node->Show(weapon != 0);
	if (weapon) picture->sprite = LoadSprite::GetMaterialSprite(PropType::Equipment, weapon);
}

/// After a defeat the bars stay as they were, though some fights heal the hero at once.
void FightEventPanel::Frame() {
	// Frames also pass before a fight is prepared, when there is nobody to measure.
	if (!fight.Minfo || fight.IsLost) return;
	for (int unit : AllUnits) {
		// The pet and the monster are measured against their present limit, the hero against the
		// one kept by Begin. A limit of 0 gives an empty bar instead of a division by zero.
		int most = unit == EventUnit::Hero ? heroMaxHP : fight.units.GetUnitMaxHp(unit);
		GetHeroActionAnimation(unit)->UpdaterHpSlider(most > 0 ? float(fight.units.GetUnitHp(unit) / most) : 0);
	}
}

Task FightEventPanel::Act(int unit, FightState action, int target) {
	auto picture = GetHeroActionAnimation(unit);
	// Brings whoever acts in front of the other fighters but leaves him one step behind the damage
	// texts.
	picture->node->SetOrder(At("FightScene/Damage")->Order() - 1);
	// The fight waits here until the picture has finished.
	co_await Await(picture, action, target);
}

void FightEventPanel::Float(int unit, const std::string &text) { GetHeroActionAnimation(unit)->AddDamegeText(text); }

void FightEventPanel::AttAudio(int unitID) const {
	// PlayVoice reads the opponent's kind, so there has to be one.
	if (fight.Minfo)
		PlayVoice(fight, unitID, &AudioPanel::SetPlayerAtt, &AudioPanel::SetPetAtt, &AudioPanel::SetMonsterAtt);
}

void FightEventPanel::ShowHurt(int unit) {
	PlayVoice(fight, unit, &AudioPanel::SetPlayerInjure, &AudioPanel::SetPetInjure, &AudioPanel::SetMonsterInjure);
	// The unit is its own target. Unlike Act this is not awaited, so the fight goes on while the
	// picture flinches.
	GetHeroActionAnimation(unit)->SetActionState(FightState::BeInjure, unit, SpeedKind());
}

void FightEventPanel::ShowFallen(int unit) {
	// The weapon is a node of its own and would hang over the fallen hero. ShowState leaves it
	// hidden as long as he is down.
	if (unit == EventUnit::Hero) At("FightScene/Hero/Weapon")->Show(false);
	auto image = GetHeroActionAnimation(unit)->node->Get<Image>();
	image->sprite = LoadSprite::GetCommen("DeadImage");
	// The new sprite has other measures than the fighter had, so the node takes its size from it.
	// ShowOpponent dresses the figures anew.
	image->NativeSize();
}

void FightEventPanel::ShowRevival(int unit, int skillID) {
	// Builds the form that Float describes, name and id with a bar between them, such as "Name|12"
	// for skill 12.
	GetHeroActionAnimation(unit)->AddDamegeText_RightNow(Format("{0}|{1}", PassiveSkill(skillID).Name(), skillID));
}

void FightEventPanel::ShowSkill(int target, int skillID) {
	PassiveSkill skill(skillID);
	bool onMonster = target == EventUnit::Monster;
	// Only these four effects have a picture; any other skill passes without one. What belongs to
	// the hero or the pet is mirrored, what belongs to the monster is not.
	switch (int effect = skill.Plain().effect_id()) {
	case PassiveEffect::Finish: return PlaceSkillPicture(target, effect, Side::Behind, !onMonster);
	case PassiveEffect::TrueSight:
	case PassiveEffect::OpeningBlow: return PlaceSkillPicture(target, effect, Side::Above, !onMonster);
	case PassiveEffect::QuickKill:
		PlaceSkillPicture(target, effect, Side::BehindAbove, !onMonster);
		// A bought skill gets a second picture on the other side of the figure, turned the
		// opposite way so that the two face each other.
		if (skill.IsBought()) PlaceSkillPicture(target, effect, Side::Front, onMonster);
	}
}

void FightEventPanel::PlaceSkillPicture(int target, int effect, Side side, bool isMirrored) {
	NodeRef figure = GetHeroActionAnimation(target)->node;
	// Half the hero's width, also for the other two. The sign gives the direction: behind the
	// monster is to the right, behind the hero and the pet to the left.
	float behind = At("FightScene/Hero")->Size().x / (target == EventUnit::Monster ? 2 : -2);
	// With a hero 200 wide, Behind him is (-80, 0), BehindAbove (-80, 100) and Front (120, 100).
	// For the monster Behind is (120, 0) and Front (-80, 100). The 20 always goes to the right.
	// Above depends on the figure's own height: 180 gives (0, 100).
	Vec2 away = side == Side::Above
	                ? Vec2{0, figure->Size().y / 2 + 10}
	                : Vec2{(side == Side::Front ? -behind : behind) + 20, side == Side::Behind ? 0.0f : 100.0f};
	// The node in the scene is only a pattern. Each effect gets a copy beside it, so several can
	// play at once.
	NodeRef pattern = At("FightScene/SkillAnimation/Image"), picture = Util::CloneObj(pattern, pattern->Parent());
	picture->scale.x = isMirrored ? -1 : 1;
	picture->Get<SkillAnimation>()->Init(effect, Vec2(figure->LocalPos()) + away);
}

// What stands around them

void FightEventPanel::ShowState() {
	At("FightScene/Pet")->Show(fight.IsPetPresent());
	if (fight.IsFight && !fight.units.IsDown(EventUnit::Hero)) ShowWeapon(); // it may have broken
	// The counter can pass the last round, and is held there: 31 of 30 shows as 30/30. Before the
	// first round there is a plain 1 without the total.
	int round = std::min(fight.RoundNum, fight.MaxRound);
	SetText("Round", Format(Word(RoundNumber), round == 0 ? "1" : Format("{0}/{1}", round, fight.MaxRound)));
	SetEquipInfo();
	SetBtn({FightOn, RunAway, Fighting, FightSeries}, fight.IsLost || fight.units.IsDown(EventUnit::Hero));
	// Has to follow SetBtn, so that hiding the button has the last word.
	if (!fight.CanRunAway()) At("Finish")->Show(false);
}

void FightEventPanel::SetEquipInfo() {
	// The listener from Created can call this before there is a fight.
	if (!fight.Minfo) return;
	// Slots count from 0, the nodes from 1: slot 0 writes to EquipInfo/1. The last two lines are
	// for the count and the pet.
	for (int slot = 0; slot < 4; slot++) SetText("EquipInfo/" + AsText(slot + 1), GearLine(slot));
	SetText("EquipInfo/5", CountLine());
	SetText("EquipInfo/6", PetLine());
}

std::string FightEventPanel::PetLine() const {
	auto *kind = CSV::pet_def::Find(fight.units.pet->ID);
	// Without a row for its ID there is no pet, and the line says so.
	if (!kind) return Word(Words::Companion) + InBrackets(Word(Words::None));
	// In percent of what the pet can hold: 30 of 40 gives 75. A load of 0 counts as 0 percent and
	// avoids the division.
	float fed = kind->food_load() > 0 ? float(fight.units.pet->FoodValue) / float(kind->food_load()) * 100 : 0;
	return DescFormat::GetDesc(kind->pet_name()) + InBrackets(Format(Word(Fed), Fixed(fed, 0)));
}
