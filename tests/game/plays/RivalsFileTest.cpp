/*
 * Guards the list of arena rivals that is shipped as a JSON file. One test compares it with what
 * the rules would make of it, one checks the form and the steady rise in strength, and one fights
 * real simulated battles with a finished save to see where the list begins and ends.
 */
#include "game/plays/RivalsFile.h"
#include "engine/files/Files.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/lineups/LineUp.h"
#include "game/modes/arena/PVPModule.h"
#include "game/net/SensitiveWords.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tests/Game.h"
#include "tests/game/save/PlayedGames.h"

#include <gmock/gmock.h>
#include <set>

namespace {

class RivalsFileTest : public testing::Test {
protected:
	/// The player's side against a rival.
	static int Fight(const Json &rival, uint64_t seed) {
		// The player's side comes from the player data as it is at this moment, so his line-up has
		// to be stored before the call. The rival's side comes from his snapshot. Both are in the
		// fight before InitMatrices is called.
		auto fight = std::make_shared<NewFightData>(PVPModule::GetFightData(PetProjectionType::PVP挑战));
		NewFightTypeModule::InitHeroUnit_2(*fight, true, NewFightType::野王争霸赛_PVP挑战);
		PVPModule::AnalysisSquareData_2(*fight, rival["snapshot"]);
		NewFightUnitCode::InitMatrices(*fight);
		FightSimulation simulation(fight, NewFightType::野王争霸赛_PVP挑战, 0, 0, seed);
		simulation.Run();
		return simulation.FightResult;
	}

	// These members are built in the order in which they are declared, and each needs the one
	// before it: the path, the text, the parsed list.
	const std::string file = SourceFolder() + "/content/service/rivals.json", text = Files::Read(file).value();
	const Json rivals = Json::Parse(text).value();
	Game game;
};

} // namespace

// Compares the whole text byte for byte. EXPECT_TRUE keeps both copies of the file out of the
// message when they differ.
TEST_F(RivalsFileTest, IsWhatTheRulesMakeOfIt) {
	// After a change of what heroes or companions can do: ./play --headless --play - <<<'rivals
	// content/service/rivals.json'
	EXPECT_TRUE(RivalsFile::Completed(text) == text);
}

TEST_F(RivalsFileTest, HoldsRivalsOfEveryStrength) {
	ASSERT_EQ(rivals.Size(), 98u);
	std::set<std::string> names;
	double before = 0;
	for (const Json &rival : rivals.Elements()) {
		std::string name = rival["name"].AsText();
		SCOPED_TRACE(name);
		auto parts = Split(name, "#");
		ASSERT_EQ(parts.size(), 3u);
		for (const std::string &part : parts) {
			EXPECT_LE(Length(part), 16u) << "as for players";
			EXPECT_EQ(SensitiveWords::BlockSensitiveWords(part), part);
		}
		// The first and the third part go into the same set, so a name may not return in either
		// position.
		EXPECT_TRUE(names.insert(parts[0]).second && names.insert(parts[2]).second);

		size_t companions = rival["companions"].Size();
		EXPECT_TRUE(companions >= 1 && companions <= 5);
		EXPECT_EQ(rival["snapshot"]["petList"].Size(), companions) << "all have found a place on the board";
		EXPECT_FALSE(rival["snapshot"]["hero"].IsNull());
		// Each rival is between 1.5 and 4 percent stronger than the one before: after 1000 comes
		// something between 1015 and 1040. The first has nobody to be compared with.
		double strength = rival["strength"].Double();
		if (before > 0) EXPECT_THAT(strength / before, testing::AllOf(testing::Gt(1.015), testing::Lt(1.04)));
		before = strength;
	}
}

TEST_F(RivalsFileTest, BeginsWithThoseWhomTheEndOfTheStoryBeats) {
	// The save has to be in the data folder before the restart, which is when the game looks for
	// it.
	CopyPlayedGame("end-of-the-story", game.data.path);
	game.Restart();
	ASSERT_EQ(PlayHand().Do("resume"), std::nullopt);
	std::vector<LineUp::Member> all{nullptr}; // the hero
	for (const auto &pet : PlayerData::GetPetHouse())
		if (pet->ID == 11002 || pet->ID == 10030) all.push_back(pet);
	// The hero and one pet of each kind. With any other number the fights below would measure
	// something else.
	ASSERT_EQ(all.size(), 3u);
	LineUp lineUp;
	lineUp.ArrangeByView(all);
	// The entry without a pet is the hero, whose cell is stored with his own data.
	for (const auto &[pet, cell, size] : lineUp.All())
		(pet ? *pet->ProjectionDataDic : PlayerData::GetHero()->ProjectionDataDic)["53"] = cell.Text();
	// 98 / 3 + 1 is 33, so rivals 0 to 32 must be beaten, each with ten different seeds. The last
	// one, 97, must still be too strong.
	for (size_t i = 0; i < rivals.Size() / 3 + 1; i++)
		for (uint64_t seed = 0; seed < 10; seed++)
			EXPECT_EQ(Fight(rivals[i], seed), FightSimulation::Won) << rivals[i]["name"].AsText() << ", seed " << seed;
	EXPECT_EQ(Fight(rivals[97], 0), FightSimulation::Lost) << "something is left to do";
}
