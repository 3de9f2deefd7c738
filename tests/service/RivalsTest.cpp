/*
 * Checks that the built-in rivals stand in an area's player table under IDs of their own, that
 * such an ID leads back to the same entry, that real players get numbers apart from them, and that
 * a rival's name follows the language in the save data.
 */
#include "service/players/Rivals.h"
#include "service/players/Players.h"
#include "tests/game/net/LoggedIn.h"

using namespace Service;

namespace {

class TheRivals : public LoggedIn {
protected:
	static void Look(const std::function<void(State &)> &look) { ASSERT_TRUE(Service::Change(look)); }
};

} // namespace

TEST_F(TheRivals, StandInTheAreaLikePlayers) {
	ASSERT_EQ(Rivals::All().size(), 98u);
	Look([](State &state) {
		for (const Rivals::Rival &rival : Rivals::All()) {
			int64_t id = Rivals::IDIn(0, rival);
			EXPECT_EQ(state.store.Value("SELECT area FROM players WHERE id = ?", {id}), Json(0));
			EXPECT_EQ(Rivals::Find(id), &rival);
			EXPECT_EQ(Rivals::Snapshot(state, id)["userID"], Json(AsText(id)));
		}
		EXPECT_EQ(Rivals::Find(0), nullptr);
		// One past the last rival must find nothing, just like 0, so the range of IDs has an end
		// on both sides.
		EXPECT_EQ(Rivals::Find(Rivals::IDIn(0, Rivals::All().back()) + 1), nullptr);
	});
	// Those who come after them are numbered as ever.
	EXPECT_EQ(Login().userID, "1000001");
	EXPECT_EQ(Online::LogIn(game, 0, "ben")["userID"], Json("1000002"));
	Look([](State &state) { EXPECT_EQ(Rivals::Find(Players::Last(state)), nullptr); });
}

TEST_F(TheRivals, HaveTheirNamesInThePlayersLanguage) {
	for (auto [language, name] : {std::pair(0, "刚上岸"), {1, "剛上岸"}, {2, "Just Ashore"}}) {
		FileSaveData::Me->GSystem.language = language;
		Game::Pass(0.1);
		Look([&](State &state) { EXPECT_EQ(Players::NameOf(state, Rivals::IDIn(1, Rivals::All()[0])), name); });
	}
}
