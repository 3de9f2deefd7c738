#pragma once

#include "engine/scene/Component.h"
#include "game/fight/encounters/EventStage.h"

#include <deque>
#include <functional>
#include <optional>

struct Pet;
struct SkillEffectState;
struct Sprite;

/// The picture of a unit in a fight or at work: it runs, strikes and dodges when it is told to, and shows health,
/// damage and what skills do to it. Its node's name says who it is: "Hero", "Pet", or else the monster.
class HeroActionAnimation : public Component {
public:
	using FightActiveCallbackDelegate = std::function<void()>;

	FightState ActionState = FightState::None;
	/// Where it finds out whether the unit is invisible or imprisoned, and whom it tells that a revival is over.
	std::function<const SkillEffectState &()> skillState;
	std::function<void(int skillID)> onRevived;

	/// Takes the place of the action that runs. The kind of event has the speed that the player chose.
	void SetActionState(FightState StateID, int AttTarget, int EventType,
	                    FightActiveCallbackDelegate callback = nullptr);
	/// Texts that come at once wait for each other. A skill's id may follow behind a bar.
	void AddDamegeText(const std::string &info);
	/// No text, only what the skill behind the bar does to the picture.
	void AddDamegeText_RightNow(const std::string &info);
	void UpdaterHpSlider(float Hpvalue);
	int GetUnitID() const;
	/// Gives it a picture. Without a height the health bar stands just above that.
	void Dress(const Sprite *picture, bool isMirrored = false, std::optional<float> barHeight = {});
	/// As a companion, in the colour of its awakening.
	void DressAsPet(const Pet &pet);

	/// Called as a strike begins.
	std::function<void()> onStrike;

	void Frame() override;
	void Hidden() override { ActionState = FightState::None; }

private:
	Task Perform(int target, float SpeedRatio, FightActiveCallbackDelegate callback);
	Task Strike(float SpeedRatio);
	Task Swing(float SpeedRatio);
	Task Revive(int skillID);
	Vec2 StartPostion() const;
	void ShowText(const std::string &info);

	TaskRef action, blinking;
	std::deque<std::string> DamageStringList;
	double LastAddDamageTime = -1;
};
