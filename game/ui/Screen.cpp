/*
 * Keeps what each screen class declares about itself, by panel name, and a list of the panels that
 * were opened. Describe fills the first while the program starts, and Opened adds to the second,
 * linking each panel to its description. World speed and AnyOpen are worked out from that list at
 * each call, while TakesTap climbs from the pressed node through the classes that have tap rules.
 */
#include "game/ui/Screen.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/ui/Canvas.h"
#include "game/config/GamePara.h"
#include "game/ui/ListenMouseClick.h"

#include <algorithm>
#include <map>
#include <utility>
#include <vector>

namespace {

using Screens = std::map<std::string, Screen, std::less<>>;

/// Layers that need no class.
Screens Layers() {
	return {
	    {"OwlAnimation", {.stays = true}},
	    {"ADOwlAnimation", {.stays = true}},
	    {"UICamera", {.stays = true}},
	    {"OccludedPanel", {.stays = true}},
	};
}

struct Described {
	const std::type_info *type;
	const Screen *screen;
	bool (*isOne)(const Component &); ///< or derives from it
};

/// Filled while the program starts, and never changed.
struct Descriptions {
	Screens all = Layers();
	std::vector<Described> withTaps;
	std::vector<std::string> twice;
};
Descriptions &All() {
	static Descriptions descriptions;
	return descriptions;
}

struct OpenScreen {
	NodeRef panel;
	const Screen *screen;
	bool IsOpen() const { return panel && panel->Shown() && !panel->Dying(); }
};

/// The child of the canvas in which it lies.
NodeRef PanelOf(NodeRef node) {
	while (node->Parent() && node->Parent() != Canvas::Node()) node = node->Parent();
	return node;
}

/// All that were opened and are not gone; some may be hidden.
Global<std::vector<OpenScreen>> opened;

} // namespace

std::string Screen::NameOf(const std::type_info &type) {
	std::string name = ReadableName(type);
	// "Game::MapPanel" has its last colon at 5, so the name starts at 6; without a colon, npos + 1
	// wraps to 0 and the whole name stays.
	return name.substr(name.rfind(':') + 1);
}

void Screen::Describe(const std::type_info &type, const Screen &screen, bool (*isOne)(const Component &)) {
	std::string panel = NameOf(type);
	auto [kept, isNew] = All().all.insert_or_assign(panel, screen);
	if (!isNew) All().twice.push_back(panel);
	// Classes without a tap rule are left out, so that they inherit the one of a base class. The
	// pointer into the map stays valid, as later insertions do not move its elements.
	if (screen.taps != Outer || !screen.parts.empty()) All().withTaps.push_back({&type, &kept->second, isOne});
}

const Screen &Screen::For(std::string_view panel) {
	static const Screen dialog;
	const Screens &all = All().all;
	auto found = all.find(panel);
	return found == all.end() ? dialog : found->second;
}

void Screen::Opened(const NodeRef &panel) {
	for (const std::string &name : std::exchange(All().twice, {})) ReportError(name + " is described twice");
	std::erase_if(*opened, [](const OpenScreen &each) { return !each.panel; });
	opened->push_back({panel, &For(panel->name)});
}

float Screen::WorldSpeed(const NodeRef &inPanel) {
	// Seen from a panel of order 3, one of order 5 counts, but neither the panel itself nor those
	// below.
	int own = inPanel ? PanelOf(inPanel)->Order() : -1;
	float speed = 1;
	for (const OpenScreen &each : *opened)
		if (each.screen->world && each.IsOpen() && (!inPanel || each.panel->Order() > own))
			speed = std::min(speed, each.screen->world());
	return speed;
}

bool Screen::AnyOpen(bool Screen::*what) {
	return std::ranges::any_of(*opened, [&](const OpenScreen &each) { return each.screen->*what && each.IsOpen(); });
}

/// What a part's own class says, or else one from which it derives.
const Screen *Screen::TapRule(const Component &part) {
	const Screen *inherited = nullptr;
	for (const Described &each : All().withTaps) {
		if (*each.type == typeid(part)) return each.screen;
		// The search goes on, since the exact class may still follow; of several described bases
		// the last one counts.
		if (each.isOne(part)) inherited = each.screen;
	}
	return inherited;
}

bool Screen::TakesTap(const NodeRef &pressed) {
	Taps taps = Outer;
	// The nearest rule other than Outer decides, and on each node only the first component that
	// has a rule is heard.
	for (NodeRef around = pressed; around && taps == Outer; around = around->Parent())
		for (const auto &part : around->Components()) {
			const Screen *rule = TapRule(*part);
			if (!rule) continue;
			taps = rule->taps;
			for (const auto &[path, own] : rule->parts)
				if (pressed->Inside(*around->At(path))) taps = own;
			break;
		}
	if (taps == Outer || taps == Free) return true;
	// Only screens above the pressed one can block a Pausing tap, so a panel that stops the world
	// itself still answers.
	return !(taps == Pausing && WorldStands(pressed)) && ListenMouseClick::GetButtonIsCanClick();
}

float Screen::SlowAsMenu() { return GamePara(13, 1); }
float Screen::SlowAsFight() { return GamePara(14, 1); }
