#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"

#include <functional>

struct HeroInfo;

/// The hero is dead. Tells how it happened, and offers the ways back: for nothing to those who bought that right, for a
/// potion, or for a part of his health. In the first hundred days there is only the potion, or a farewell: then the
/// next hero finds a part of what he had. The world stands still meanwhile.
class DeadPanel : public Panel {
public:
	static inline Global<Ref<DeadPanel>> Me;

	/// Looks again which ways there are, after something was bought.
	void SetBtn();

	void Created() override;
	void Frame() override;

private:
	void ShowHero();
	void ShowReason();
	bool InFirstHundredDays() const;

	/// Puts a part of what the hero carries aside for his heirs, then goes on. Where there is no room for it the player
	/// chooses what it takes the place of.
	static void LeaveInheritance(std::function<void()> before, std::function<void()> then);
	void ReviveByProp();
	void ReviveByPropOnly();
	void PayForRevival();
	static void Revive();
	static void ReviveWeaker();

	void GiveUp();
	static void DeleteGame();

	HeroInfo *hero = nullptr;
};
