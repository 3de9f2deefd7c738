#include "game/app/MainApp.h"
#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/ui/LoadPanel.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

namespace {

TEST(MainApp, StartsWithTheStatementAndLeadsToTheTitle) {
	Game game;
	ASSERT_TRUE(LoadPanel::PanelIsActive("StatementPanel"));
	auto text = Canvas::Node()->Find<Text>("StatementPanel/Text");
	game.Pass(3.9);
	EXPECT_TRUE(text->text.starts_with("抵制不良游戏  拒绝盗版游戏\n")) << text->text;
	game.Pass(0.2);
	EXPECT_EQ(Split(text->text, "\n").size(), 6u) << text->text;
	game.Pass(3.7);
	EXPECT_FALSE(LoadPanel::PanelIsActive("StartUIPanel"));
	game.Pass(0.3);
	EXPECT_TRUE(LoadPanel::PanelIsActive("StartUIPanel"));
	EXPECT_FALSE(LoadPanel::PanelIsActive("StatementPanel"));
}

} // namespace
