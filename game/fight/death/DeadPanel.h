#pragma once

#include "engine/base/Global.h"
#include "game/fight/death/RevivalScreen.h"

#include <functional>

struct HeroInfo;

/// The hero is dead. Tells how it happened, and offers the ways back: for nothing to those who bought that right, for a
/// potion, or for a part of his health. In the first hundred days there is only the potion, or a farewell: then the
/// next hero finds a part of what he had. The world stands still meanwhile.
class DeadPanel : public RevivalScreen {
public:
	static Global<Ref<DeadPanel>> Me;

	/// Calls back once it is paid for.
	using Payment = std::function<void(std::function<void()> paid)>;
	/// The way back: a part of what the hero carries stays behind in a box, and the hero wakes up. Where there is no
	/// room for the box the player first chooses which other one it takes the place of; an empty one needs no room.
	/// Nothing happens until he paid, perhaps so many diamonds.
	static void ComeBack(Payment pay, void (*wake)(), int diamonds = 0);
	static void PayPotion(std::function<void()> paid);
	static void PayDiamonds(std::function<void()> paid); ///< what a potion costs
	static void Revive();

	void Created() override;
	void Frame() override;

private:
	void ShowDeath();
	void ShowReason();
	/// The ways that there are now.
	void SetBtn();
	bool InFirstHundredDays() const;

	void ReviveByProp();
	void ReviveByPropOnly();
	static void ReviveWeaker();
	static void WakeUp();

	void GiveUp();
	static void DeleteGame();

	HeroInfo *hero = nullptr;
};
