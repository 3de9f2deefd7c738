/*
 * Plays one action of a unit at a time and shows damage, health and skill marks beside it.
 * SetActionState replaces the running task with Perform, which moves the node and finally puts
 * ActionState back to None; EventScreen::Await watches for that. Damage texts appear at once or
 * join a queue that Frame empties one by one. Frame also reads skillState for the looks of
 * invisibility and imprisonment, while a revival blinks in a task of its own.
 */
#include "game/fight/encounters/views/HeroActionAnimation.h"

#include "engine/base/Whim.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/fight/encounters/rules/SkillModule.h"
#include "game/fight/encounters/views/UnitMoves.h"
#include "game/units/PetData.h"
#include "game/units/SkillEffectState.h"
#include "game/world/scenes/SceneEventSpeed.h"
#include "tables/pet_def.h"

COMPONENT_NAME(HeroActionAnimation)

namespace {

// The swing runs from 330 to 380 degrees, which is 20 past a full turn.
constexpr float DodgeSpeed = 120, SwingSpeed = 80, SwingFrom = 330, SwingBy = 50; // the swing in degrees
constexpr double AtOnce = 0.1, BetweenTexts = 0.5;

/// Where an attacker stands to strike at a unit.
Vec2 InFrontOf(int target) {
	return target == EventUnit::Hero ? Vec2{-15, -75} : target == EventUnit::Pet ? Vec2{120, -175} : Vec2{10, 45};
}

} // namespace

int HeroActionAnimation::GetUnitID() const {
	return node->name == "Hero" ? EventUnit::Hero : node->name == "Pet" ? EventUnit::Pet : EventUnit::Monster;
}

void HeroActionAnimation::Dress(const Sprite *picture, bool isMirrored, std::optional<float> barHeight) {
	NodeRef bar = node->At("Hp");
	auto image = node->Get<Image>();
	image->sprite = picture;
	image->NativeSize();
	// The bar hangs below the node and would be mirrored with it; flipping it a second time
	// cancels that.
	node->scale.x = bar->scale.x = isMirrored ? -1 : 1;
	// Relies on NativeSize above having set the height: a picture 200 high gets its bar at 110.
	bar->SetLocalPos({0, barHeight.value_or(node->Size().y / 2 + 10)});
}

// Pictures with a res_id below 11000 are mirrored, those from 11000 on are not. A pet without a
// row leaves the old picture in place.
void HeroActionAnimation::DressAsPet(const Pet &pet) {
	constexpr int FirstLookingRight = 11000;
	auto *species = CSV::pet_def::Find(pet.ID);
	if (!species) return;
	Dress(LoadSprite::GetRoundMonsterPicture(species->res_id()), species->res_id() < FirstLookingRight,
	      species->event_hp_bar_y());
	node->Get<Image>()->color = PetData::GetPetColor(pet.awakenLv);
}

Vec2 HeroActionAnimation::StartPostion() const {
	int unit = GetUnitID();
	return unit == EventUnit::Hero ? Vec2{-129, -75} : unit == EventUnit::Pet ? Vec2{6, -175} : Vec2{120, 45};
}

// The callback belongs to the end of Perform, so it does not come for an action that is replaced,
// nor for an inactive node. The state is set before Run because Perform chooses its movement by
// it. A speed ratio of 0 or less counts as 1.
void HeroActionAnimation::SetActionState(FightState StateID, int AttTarget, int EventType,
                                         FightActiveCallbackDelegate callback) {
	Stop(action);
	ActionState = Active() ? StateID : FightState::None;
	if (ActionState == FightState::None) return;
	float ratio = SceneEventSpeed::GetSpeedPara(EventType);
	action = Run(Perform(AttTarget, ratio > 0 ? ratio : 1, std::move(callback)));
}

Task HeroActionAnimation::Perform(int target, float SpeedRatio, FightActiveCallbackDelegate callback) {
	using namespace UnitMoves;
	switch (ActionState) {
	case FightState::GoToFightPosition:
	case FightState::ChaseAtt:
		// A chase goes to the hero whatever target was given.
		co_await Glide(node, InFrontOf(ActionState == FightState::ChaseAtt ? EventUnit::Hero : target),
		               RunSpeed * SpeedRatio);
		co_await Strike(SpeedRatio);
		break;
	case FightState::Att: co_await Strike(SpeedRatio); break;
	case FightState::GoToStartPostion: co_await Glide(node, StartPostion(), RunSpeed * SpeedRatio); break;
	case FightState::Miss:
		co_await ThereAndBack(node, {GetUnitID() == EventUnit::Monster ? 30.0f : -30.0f, 0}, DodgeSpeed * SpeedRatio);
		break;
	case FightState::OtherEventHeroAtt: co_await Swing(SpeedRatio); break;
	// A state without a movement here still lasts until Step gives more than zero.
	default: co_await Until([this] { return Step(node) > 0; });
	}
	// Cleared before the callback, so that an action started from there keeps its state.
	ActionState = FightState::None;
	if (callback) callback();
}

Task HeroActionAnimation::Strike(float SpeedRatio) {
	// After a run the state changes to Att here, so whoever reads it can tell the blow from the
	// approach.
	ActionState = FightState::Att;
	if (onStrike) onStrike();
	Vec2 lunge{GetUnitID() == EventUnit::Monster ? -15.0f : 15.0f, 15};
	co_await UnitMoves::ThereAndBack(node, lunge, UnitMoves::LungeSpeed * SpeedRatio);
}

Task HeroActionAnimation::Swing(float SpeedRatio) {
	NodeRef tool = node->At("Image");
	tool->Show(true);
	// The ratio scales each step: at 2 the tool covers its 50 degrees in half the time.
	for (float turned = 0; turned < SwingBy; turned += SwingSpeed * SpeedRatio * UnitMoves::Step(node)) {
		tool->angles.z = SwingFrom + turned;
		co_await NextFrame();
	}
	tool->Show(false);
}

// A text within 0.1 of the last one waits in the queue, and Frame lets one out whenever more than
// 0.5 has passed. Of three texts at 10.0 the first shows at once, the second just after 10.5, the
// third after 11.0. The start value -1 lets the very first through.
void HeroActionAnimation::AddDamegeText(const std::string &info) {
	if (Clock::Game() - LastAddDamageTime > AtOnce)
		ShowText(info);
	else
		DamageStringList.push_back(info);
}

void HeroActionAnimation::ShowText(const std::string &info) {
	LastAddDamageTime = Clock::Game();
	// "35|120" floats 35 and leaves 120 to the call below as the skill's id.
	UnitMoves::FloatText(node, Split(info, "|")[0], {float(Whim::Range(-1, 2) * 20), 60});
	AddDamegeText_RightNow(info);
}

void HeroActionAnimation::AddDamegeText_RightNow(const std::string &info) {
	std::vector<std::string> parts = Split(info, "|");
	// Without a bar the skill is 0. Anything but a revival ends here.
	int skill = parts.size() > 1 ? ToInt(parts[1]) : 0;
	if (SkillModule::GetSkillEffectID(skill) != PassiveEffect::Revive) return;
	Stop(blinking);
	blinking = Run(Revive(skill));
}

Task HeroActionAnimation::Revive(int skillID) {
	co_await UnitMoves::Blink(node, 3, 8);
	if (onRevived) onRevived(skillID);
	UnitMoves::FloatText(node, PassiveSkill(skillID).Name(), {60, 60});
}

// Takes a share of full health: 1.2 fills the bar as 1 does, and 0 or less hides it along with the
// prison bars.
void HeroActionAnimation::UpdaterHpSlider(float Hpvalue) {
	node->Find<Image>("Hp/Image")->fill.amount = Hpvalue > 0 ? std::min(Hpvalue, 1.0f) : 0;
	node->At("Hp")->Show(Hpvalue > 0);
	if (NodeRef bars = node->Child("ImprisonImage"); bars && Hpvalue <= 0) bars->Show(false);
}

void HeroActionAnimation::Frame() {
	if (UnitMoves::Step(node) == 0) return;
	if (!DamageStringList.empty() && Clock::Game() - LastAddDamageTime > BetweenTexts) {
		ShowText(DamageStringList.front());
		DamageStringList.pop_front();
	}
	if (!skillState) return;
	// The alpha is left alone while a revival blinks, or this line would set it anew each frame.
	if (!blinking.Running()) node->Get<Image>()->color.a = skillState().IsInvisibility ? 0.5f : 1;
	if (NodeRef bars = node->Child("ImprisonImage")) bars->Show(skillState().IsImprison && node->At("Hp")->Shown()); // not over the fallen
}
