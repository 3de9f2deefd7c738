#pragma once

#include "game/app/Singleton.h"

#include <functional>
#include <string_view>
#include <vector>

/// A window that waits for its turn.
struct PopupWindow {
	std::function<void()> popup;    ///< opens it
	std::function<bool()> finished; ///< whether it has been closed again
	std::function<void()> callback; ///< runs once, then
	float awaitSeconds = 0;         ///< real seconds to wait before it opens

	void Popup() const;
	/// Also true when nobody can say whether it is done: it must not hold up the others for good.
	bool IsFinish() const;
};

/// Shows windows one after the other, as soon as nothing else is on the screen: what happened while the player was
/// away, new features, rewards.
///
///     Singleton<PopupWindowManager>::Instance->PopupWindow({{
///         .popup = [] { Open<FunctionpenHintPanel>(); },
///         .finished = [] { return !LoadPanel::PanelIsActive("FunctionpenHintPanel"); },
///     }});
class PopupWindowManager : public Singleton<PopupWindowManager> {
public:
	using Windows = std::vector<struct PopupWindow>;

	/// Windows that come while others are being shown follow these, when the screen is free again.
	void PopupWindow(Windows popupWindows);
	/// Whether windows are being shown or wait for a free screen.
	bool IsPopupWindow() const { return isPopupWindow; }
	/// No story is told, the world runs, and no dialog is open but that one. What opens unasked waits for this.
	static bool ScreenIsFree(std::string_view butFor = {});

	/// None of those that wait is shown any more.
	void Forget();

	void Created() override;

private:
	Task ShowAll();
	Windows awaitPopupWindowList;
	bool isPopupWindow = false;
};
