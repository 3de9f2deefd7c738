/*
 * Queues windows and opens them one at a time. PopupWindow appends to the waiting list and starts
 * ShowAll only if no run is under way; ShowAll takes the list in batches and, for each window,
 * waits for a free screen, opens it and polls IsFinish until that gives true.
 */
#include "game/ui/PopupWindowManager.h"

#include "game/save/GameEnd.h"
#include "game/ui/GameLink.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

#include <iterator>

static Global<Ref<PopupWindowManager>> windowManager;
static const GameEnd forgetWindows([] {
	if (windowManager) windowManager->Forget();
});

void PopupWindow::Popup() const {
	if (popup)
		Guarded("opening a window", popup);
	else
		ReportError("popup 不能为空");
}

bool PopupWindow::IsFinish() const {
	bool done = true;
	// A check that is missing or fails counts as finished, and the callback still runs.
	if (!finished)
		ReportError("nobody can say when this window is finished");
	else if (Guarded("waiting for a window", [&] { done = finished(); }) && !done)
		return false;
	if (callback) Guarded("after a window", callback);
	return true;
}

void PopupWindowManager::Created() {
	Singleton::Created();
	windowManager = this;
}

void PopupWindowManager::Forget() {
	StopAll();
	awaitPopupWindowList.clear();
	// A stopped ShowAll never reaches its own reset; left true, the flag would keep later windows
	// from starting a run.
	isPopupWindow = false;
}

bool PopupWindowManager::ScreenIsFree(std::string_view butFor) {
	return !GameLink::StoryIsTold() && !Screen::WorldStands() && !LoadPanel::ExistenceOtherPanel(butFor);
}

void PopupWindowManager::PopupWindow(Windows popupWindows) {
	std::move(popupWindows.begin(), popupWindows.end(), std::back_inserter(awaitPopupWindowList));
	if (!isPopupWindow && !awaitPopupWindowList.empty()) Run(ShowAll());
}

Task PopupWindowManager::ShowAll() {
	static constexpr auto isFree = [] { return ScreenIsFree(); };
	isPopupWindow = true;
	while (!awaitPopupWindowList.empty()) {
		// Windows added during this batch collect in the emptied member, so the loop below is not
		// disturbed.
		Windows now = std::exchange(awaitPopupWindowList, {});
		co_await Frames(2);
		co_await Until(isFree);
		for (const auto &window : now) {
			if (window.awaitSeconds > 0.01f) co_await RealSeconds(window.awaitSeconds);
			if (!isFree()) co_await Until(isFree); // something else has come in the pause
			window.Popup();
			co_await Until([&] { return window.IsFinish(); });
		}
	}
	isPopupWindow = false;
}
