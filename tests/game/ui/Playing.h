#pragma once

#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/ui/LoadPanel.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

/// A started game with an empty screen, on which a hand taps as a player would.
class PlayingTest : public testing::Test {
protected:
	Game game;
	PlayHand hand;

	void SetUp() override { LoadPanel::ClosePanel("StatementPanel"); }

	/// One command of a play (docs/plays.md).
	void Do(const std::string &command) {
		game.Pass(1 / 60.0); // what was just opened is put in its place
		auto problem = hand.Do(command);
		EXPECT_FALSE(problem) << command << ": " << *problem;
	}
	/// The texts that are shown there.
	static std::string Read(const std::string &path) {
		NodeRef node = Canvas::Node()->Child(path);
		auto text = node && node->Visible() ? node->Get<Text>() : Ref<Text>();
		return text ? text->text : "not there";
	}
	/// The newest message that floats over the screens.
	static std::string Toast() {
		std::string newest;
		for (auto &toast : Canvas::Node()->At("GameHintPanel/SuspensionList")->All<Text>())
			if (toast->node->Visible()) newest = toast->text;
		return newest;
	}
	static bool IsOpen(const char *panel) { return LoadPanel::PanelIsActive(panel); }
};
