#include "game/ui/Screen.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/ui/Canvas.h"
#include "game/config/GamePara.h"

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

/// Filled while the program starts, and never changed.
struct Descriptions {
	Screens all = Layers();
	std::vector<std::string> twice;
};
Descriptions &Described() {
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
	return name.substr(name.rfind(':') + 1);
}

void Screen::Describe(const std::string &panel, const Screen &screen) {
	auto &[all, twice] = Described();
	if (!all.insert_or_assign(panel, screen).second) twice.push_back(panel);
}

const Screen &Screen::For(std::string_view panel) {
	static const Screen dialog;
	const Screens &all = Described().all;
	auto found = all.find(panel);
	return found == all.end() ? dialog : found->second;
}

void Screen::Opened(const NodeRef &panel) {
	for (const std::string &name : std::exchange(Described().twice, {})) ReportError(name + " is described twice");
	std::erase_if(*opened, [](const OpenScreen &each) { return !each.panel; });
	opened->push_back({panel, &For(panel->name)});
}

float Screen::WorldSpeed(const NodeRef &inPanel) {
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

float Screen::SlowAsMenu() { return GamePara(13, 1); }
float Screen::SlowAsFight() { return GamePara(14, 1); }
