#pragma once

#include "game/world/mainscreen/buttons/GuardedButtons.h"

/// The buttons of what the game service offers to this player: a pack for some hours (0), one for some days (1), and
/// one for logging in (2). Its answers say what, until when, and where the button stands.
class RecommendButtons : public GuardedButtons {
public:
	static constexpr int Count = 3;

	void Created() override;
	/// Shows the buttons of the offers that are valid now.
	void SetRecommendButton();
	void CloseRecommendButton(int type);
	void CloseRecommendAniamtion(int type);
	/// Opens the first offer that the player should see when he comes in, once nothing else is on the screen.
	void OfferWhenFree();

private:
	void ShowRecommend();
	void OpenRecommendButton(int type, Vec3 position);
	Task Attract(int type);

	TaskRef attracting[Count];
};
