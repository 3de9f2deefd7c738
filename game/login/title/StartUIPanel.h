#pragma once

#include "engine/base/Global.h"
#include "game/login/ConsentPanel.h"

/// The title screen. Before a game begins, the player has accepted the user agreement and the privacy policy here. It
/// also does what has to wait for the login: deliver purchases, and start over on a device that has another owner now.
class StartUIPanel : public ConsentPanel {
public:
	static Global<Ref<StartUIPanel>> Me;
	void Created() override;
	void FirstFrame() override;
	void Frame() override;

	/// Shows the buttons that lead into the game, or those of the store that has a login on the title.
	void ShowStartUI();
	void ShowLoginUI();
	/// Writes all captions again, in another language.
	void Init();

	void OnClickStartBtn();
	void OnClickAccountInfoBtn();
	void OnClickDeleteLogin() { ShowLoginUI(); }
	void OnClickStartGameRewardBtn();
	/// Counts the days on which the game was started, and grants what they have earned.
	static void UpdateCumulative();
	/// Looks of older versions have other numbers now.
	static void BugPatch();
	/// Leaves only the way out on a device that a newer version has run on.
	static void ShowVersionHint();

private:
	static void DeliverPurchases();
	static void ChooseLanguage();
	void BindButtons();
	void PlaceWidgets();
	void ShrinkLogo(float buttonX);
	Vec2 placedFor; ///< size of the canvas
	void RecoverPurchases();
	void WelcomeAccount();
	static void TellOfKeptSaves();
	void ShowStartRewardUI();

	bool IsShowStartRewardUI = false; ///< the reward was offered by itself
};
