/*
 * Shared ground for tests that play on the task panels: it begins a saved game, opens a panel and
 * drives it by node paths. `OpenPass` and `OpenTab` store the panel's name in `screen`, and `Tap`,
 * `Part`, `TextOf` and `Look` put it before their paths. One of the two must therefore run first,
 * and opening another panel redirects all later paths.
 */
#pragma once

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/tasks/pass/CodexPanel.h"
#include "game/tasks/pass/GamePass.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

/// A saved game on 2 March 2026, with the tutorial behind it.
class PassWorld : public PlayingTest {
protected:
	std::string screen; ///< the one that was opened last

	void SetUp() override {
		game.Begin("ashore");
		game.Pass(0.2);
	}
	static CodexMessage &Book() { return GamePass::Book(); }
	static int Owned(int material) { return BackpackModule::GetPropNum(1, material); }
	static void Deliver(int package) { PurchaseDropModule::ToDrop(ShopType::Package, package, 1, true); }

	void OpenPass(GamePass::Place place = GamePass::StandAlone) {
		if (place == GamePass::OnTab) return OpenTab(DayAndWeekTaskPanel::Pass);
		screen = Open<CodexPanel>()->node->name;
		game.Pass(0.1);
	}
	void OpenTab(int tab) {
		screen = Open<DayAndWeekTaskPanel>()->node->name;
		// `Me` is the panel opened just above, so the tab can only be chosen after `Open`.
		DayAndWeekTaskPanel::Me->InitTag(tab);
		game.Pass(0.1);
	}
	void Tap(const std::string &path) { Do("tap [" + screen + "/" + path + "]"); }
	NodeRef Part(const std::string &path) const { return Canvas::Node()->At(screen + "/" + path); }
	std::string TextOf(const std::string &path) const { return Read(screen + "/" + path); }

	/// Expects no blemishes on the screen, or on a view that lies over it.
	void Look(const std::string &picture, const std::string &view = "") {
		// Gives the screen time to settle before it is pictured and searched.
		game.Pass(0.2);
		TakePicture(picture);
		EXPECT_THAT(Blemishes(view.empty() ? Canvas::Node()->At(screen) : Part(view)), testing::IsEmpty()) << picture;
	}
};
