#include "game/ui/WayOut.h"

#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/ui/GameLink.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

#include <algorithm>
#include <climits>
#include <optional>
#include <string_view>
#include <vector>

COMPONENT_NAME(OpenPart)

bool OpenPart::Fold() {
	bool isOpen = node->Visible();
	node->Show(false);
	return isOpen;
}

namespace {

using ButtonNames = std::vector<std::string_view>;

/// All their buttons change something for good. Without a "Ret" there is no way out but to decide.
constexpr std::string_view Deciding[] = {"LogOutPanel", "SelectAreaPanel", "ResetNamePanel", "StoryPanel",
                                         "OutMapEventPanel"}; // an escape from a beast has its price

/// Where a finger could tap it now. What it shows may lie over its middle and take taps of its own.
std::optional<Vec2> SpotOn(const NodeRef &button) {
	Vec2 size = Canvas::ScreenSize();
	Rect box = button->Box();
	for (Vec2 share : {Vec2{0.5f, 0.5f}, Vec2{0.5f, 0.04f}, Vec2{0.04f, 0.5f}}) {
		Vec2 spot = Canvas::ToScreen(button->ToWorld().Apply(Vec2{box.x + box.w * share.x, box.y + box.h * share.y}));
		if (!Rect{0, 0, size.x, size.y}.Contains(spot)) continue;
		NodeRef top = Input::HitTop(spot);
		while (top && !top->Hears(Component::HearsClick)) top = top->Parent();
		if (top == button) return spot;
	}
	return {};
}

std::vector<NodeRef> ButtonsInReach(const NodeRef &screen) {
	std::vector<NodeRef> buttons;
	for (const auto &button : screen->All<Button>())
		if (button->usable && !button->click.Empty() && button->node->Visible() && SpotOn(button->node))
			buttons.push_back(button->node);
	return buttons;
}

/// What is drawn last lies on top, but for a window in the screen, which ends before the screen does.
NodeRef TopOf(const std::vector<NodeRef> &buttons, const ButtonNames &names) {
	NodeRef top;
	for (const NodeRef &button : buttons) {
		if (std::ranges::find(names, button->name) == names.end()) continue;
		NodeRef window = button->Parent();
		bool isAround = top && top->Parent() != window && top->Parent()->Inside(*window);
		if (!isAround) top = button;
	}
	return top;
}

int DepthOf(NodeRef node) {
	int depth = 0;
	while ((node = node->Parent())) depth++;
	return depth;
}

/// What lies beside the way out of a note that is only to be read: things that it shows, where it is shared, put on the
/// chart or looked at more closely, and where its pages are turned.
constexpr std::string_view Besides[] = {"Icon", "Share", "PutIn", "Look", "Left", "Right"};

/// Such a note has one button more.
NodeRef OnlyOne(const std::vector<NodeRef> &buttons) {
	NodeRef only;
	int least = INT_MAX, count = 0;
	for (const NodeRef &button : buttons) {
		int depth = DepthOf(button);
		if (std::ranges::count(Besides, button->name) || depth > least) continue;
		count = depth < least ? 1 : count + 1;
		least = depth;
		only = button;
	}
	return count == 1 ? only : NodeRef();
}

bool HasAny(const NodeRef &screen, const ButtonNames &names) {
	return std::ranges::any_of(screen->All<Button>(),
	                           [&](const auto &button) { return std::ranges::count(names, button->node->name) > 0; });
}

NodeRef WayOutOf(const NodeRef &screen) {
	static const ButtonNames Close = {"Ret", "RetBtn", "Close", "Back"}, Yes = {"True", "TrueBtn"};
	static const ButtonNames No = {"False", "FalseBtn", "Cancel", "Away", "Fail"}; // "Fail" ends a lost fight
	auto buttons = ButtonsInReach(screen);
	if (NodeRef button = TopOf(buttons, Close)) return button;
	if (std::ranges::count(Deciding, screen->name) > 0) return {};
	for (const ButtonNames &names : {No, ButtonNames{"Export"}})
		if (NodeRef button = TopOf(buttons, names)) return button;
	if (Screen::For(screen->name).isMap) return {};
	NodeRef only = OnlyOne(buttons);
	if (only == screen) return only; // a tap anywhere closes it
	if (only)
		return TopOf({only}, {"True", "TrueBtn", "Button", "Play", "BG", "ClickBG", "Content2", "Guide", "Clocks",
		                      "Choices", "Next", "NextButton"});
	// A window that covers the screen's own way out ends with a tap beside it.
	if (HasAny(screen, Close) || HasAny(screen, No)) return TopOf(buttons, {"BG", "ClickBG"});
	// A report that offers more to look at still ends with its "All right".
	if (NodeRef button = TopOf(buttons, Yes)) return button;
	return TopOf(buttons, {"Right", "NextButton"}); // it must be read to its end
}

/// What was opened last lies innermost.
bool CloseOpenPart(const NodeRef &screen) {
	auto parts = screen->All<OpenPart>();
	return std::any_of(parts.rbegin(), parts.rend(), [](const auto &part) { return part->close(); });
}

/// Whether it keeps fingers away from what lies below.
bool BlocksMiddle(const NodeRef &screen) {
	NodeRef top = Input::HitTop(Canvas::ScreenSize() / 2);
	return top && top->Inside(*screen);
}

} // namespace

bool WayOut::Take() {
	constexpr int Finger = 1000; // no real one
	auto screens = LoadPanel::GetCanvasTrans()->Children();
	bool isBlocked = false;
	for (auto screen = screens.rbegin(); screen != screens.rend(); ++screen) {
		if (!(*screen)->Visible() || (*screen)->Dying()) continue;
		if (CloseOpenPart(*screen)) return true;
		// From home the same button leads out into the wild.
		if ((*screen)->name == "HomeFunctionPanel") return false;
		const Screen &about = Screen::For((*screen)->name);
		// The first steps of the tutorial keep him from the map's way out, and from the settings too.
		if (about.isMap && GameLink::TutorialIsOpening() && LoadPanel::PanelIsActive("GuidePanel")) return false;
		if (NodeRef button = WayOutOf(*screen)) {
			Input::Press(*SpotOn(button), Finger);
			Input::Release(Finger);
			return true;
		}
		bool isPage = !about.over.empty(); // of the screen below, which then has the way out
		isBlocked |= BlocksMiddle(*screen);
		if (!isPage && isBlocked) return !about.isMap && LoadPanel::PanelIsActive("MainPanel");
	}
	return false;
}
