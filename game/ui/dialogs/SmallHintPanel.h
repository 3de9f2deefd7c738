#pragma once

#include "game/ui/dialogs/ConfirmPanel.h"

#include <optional>

/// The usual question before something is done:
///
///     if (auto panel = Open<SmallHintPanel>())
///         panel->Init_2(title, desc, "出发", "再等等", [] { … });
class SmallHintPanel : public Dialog<SmallHintPanel, ConfirmPanel> {
public:
	/// With the standard captions.
	void Init(std::string title, std::string desc, Action action, Align textAnchor = Align::MiddleCenter);
	/// An empty caption for the second button leaves only the first. With `IsIgnoreStop` the dialog can be answered
	/// while the world's clock stands still.
	void Init_2(std::string title, std::string desc, std::string trueBtnName, std::string falseBtnName,
	            Action TrueCallback, Align textAnchor = Align::MiddleCenter, bool IsIgnoreStop = false);
	/// Both buttons do something, and a close button does not.
	void Init_3(std::string title, std::string desc, std::string trueBtnName, std::string falseBtnName,
	            Action TrueCallback, Action FalseCallback, Align textAnchor = Align::MiddleCenter,
	            bool IsIgnoreStop = false);

	/// Closes a dialog with a single button after so many seconds, 1 at the least.
	void SetAutoClose(bool isAutoClose, float closeTime);
	/// Keeps the player from confirming for so many seconds.
	void SetTrueButtonShowTime(int time);
	void ShowDiamonds();
	/// For what is offered today only: the question goes at midnight, also when a message has put it aside.
	void GoWithToday();
	/// For what the player did not ask to be told: nobody starves while he reads it.
	void HoldWorld() { holdsWorld = true; }
	static float WorldSpeed() { return Me && Me->holdsWorld ? 0 : 1; }

	void Frame() override;

private:
	void Begin();
	void CountDown(float seconds);
	bool isAutoClose = false, holdsWorld = false;
	float closeTime = 0, closeTimer = 0;
	float showButtonTrueTime = 0; ///< seconds until it can be confirmed
	std::optional<int> onlyOn;    ///< a day
};
