#include "engine/base/Texts.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/ui/LoadPanel.h"
#include "tests/Game.h"
#include "tests/player/Screens.h"

#include <gmock/gmock.h>

#include <set>

namespace {

using Places = std::set<std::string>;

bool IsDot(const Node &node) {
	auto image = node.Get<Image>();
	return image && image->sprite && image->sprite->name == "Theme/RedDot";
}

/// The paths of the red dots on a screen, or of those that are lit. An empty slot of the hero's sheet has one of its
/// own.
void AddDots(const NodeRef &node, bool areLit, Places &found) {
	if (node->Dying() || node->name == "EquipList" || (areLit && !node->Visible())) return;
	if (IsDot(*node)) found.insert(node->Path().substr(std::string("Canvas/").size()));
	for (const NodeRef &child : node->Children()) AddDots(child, areLit, found);
}
Places DotsOf(const std::string &panel, bool areLit) {
	Places found;
	if (NodeRef node = Canvas::Node()->Child(panel)) AddDots(node, areLit, found);
	return found;
}

bool IsLit(const std::string &dot) {
	NodeRef node = Canvas::Node()->Child(dot);
	return node && node->Visible();
}

/// Presses the button to which a dot belongs. Gives the screen that is open then.
std::string Press(const std::string &dot) {
	NodeRef node = Canvas::Node()->Child(dot);
	while (node && !node->Get<Button>()) node = node->Parent();
	if (node && node->Visible()) node->Get<Button>()->click();
	Game::Pass(1);
	return Screens::TopDialog();
}

/// By its own way out, where there is one: some lead back to another screen.
void CloseDownTo(const std::string &screen) {
	for (int tries = 0; tries < 20 && !Screens::TopDialog().empty() && Screens::TopDialog() != screen; tries++) {
		NodeRef panel = Canvas::Node()->Child(Screens::TopDialog()), way = panel->Child("Ret");
		if (way && way->Visible() && way->Get<Button>() && tries % 2 == 0)
			way->Get<Button>()->click();
		else
			LoadPanel::ClosePanel(panel->name);
		Game::Pass(0.3);
	}
	Game::Pass(1);
	LoadPanel::ClosePanel("GuidePanel"); // a tutorial may have begun
}

/// Presses everything on a screen that has a dot.
void LookAtAll(const std::string &screen) {
	Places done;
	for (Places lit = DotsOf(screen, true); !lit.empty() && done.size() < 30; lit = DotsOf(screen, true)) {
		for (const std::string &dot : done) lit.erase(dot);
		if (lit.empty()) return;
		done.insert(*lit.begin());
		Press(*lit.begin());
		CloseDownTo(screen);
	}
}

} // namespace

/// Whoever follows a red dot finds another, or it has gone by his look.
TEST(RedDots, OutsideAndInsideTellTheSame) {
	const Places leadAway{"Egg", "Defend", "LostLand", "NewFight", "RemakeMap"}, ///< to a story, a journey or a fight
	    underANotice{"Task"}, onceADay{"Festival", "Salvage"};
	for (const char *name : {"professors", "customer", "hoarder", "lamplighter"}) {
		SCOPED_TRACE(name);
		Game game;
		game.Begin(name);
		game.Pass(3);
		CloseDownTo("");
		int screens = 0;
		for (const char *map : {"HomeFunctionPanel", "MainPanel"})
			for (const std::string &dot : DotsOf(map, false)) {
				std::string button = Split(dot, "/").end()[-2];
				if (leadAway.count(button) || underANotice.count(button)) continue;
				std::string screen = Press(dot);
				if (screen.empty()) continue;
				screens++;
				LookAtAll(screen);
				CloseDownTo("");
				if (onceADay.count(button) && !IsLit(dot)) continue;
				bool isThere = Press(dot) == screen;
				Places inside = DotsOf(screen, true);
				CloseDownTo("");
				if (isThere) EXPECT_EQ(IsLit(dot), !inside.empty()) << dot << " and " << testing::PrintToString(inside);
			}
		EXPECT_GT(screens, 5);
	}
}
