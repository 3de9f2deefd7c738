/*
 * Works out the collection value from the things on the map, the showroom, the bonuses and the
 * intrusion marks. GetScore computes it for a given set and stores nothing; UpdateScore feeds it
 * what is really placed and keeps the result and the highest value in Museum. RecordsRankScore
 * passes on the stored value, so UpdateScore has to run before it.
 */
#include "game/modes/museum/collection/MuseumScore.h"

#include "game/app/Util.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameProperty.h"
#include "game/shop/TalkingDataMoudle.h"

#include <algorithm>
#include <functional>

namespace Museum {

/// Decorations count until ten of a tab have; of the tab with showroom and flags the best of each family.
static constexpr int BestOfEachFamily = 10000, CountingDecorations = 10;
/// So many exhibits and companions count in full. Of the others only the grown ones do, with their second score.
static constexpr size_t CountingExhibits = 5;

static int SumOfBest(std::vector<int> &scores, size_t most) {
	std::ranges::sort(scores, std::greater());
	int sum = 0;
	for (size_t i = 0; i < scores.size() && i < most; i++) sum += scores[i];
	return sum;
}

static int ScoreOfDecorations(const std::vector<PlaceObject> &things) {
	OrderedMap<int, std::vector<int>> tabs, families;
	// Of eleven decorations in an ordinary tab the lowest score drops out; in the special tab two
	// levels of one family give just the better score.
	for (const PlaceObject &thing : things)
		(thing.type_id == BestOfEachFamily ? families[thing.family] : tabs[thing.type_id]).push_back(thing.score);
	int sum = 0;
	for (auto &[tab, scores] : tabs) sum += SumOfBest(scores, CountingDecorations);
	for (auto &[family, scores] : families) sum += SumOfBest(scores, 1);
	return sum;
}

static int ScoreOfExhibits(std::vector<PlaceObject> &things, auto &&isGrown) {
	// The sort decides which five count in full: with 50, 40, 30, 20, 10 and a grown sixth of 8
	// whose score2 is 3, the sum is 153.
	std::ranges::stable_sort(things, std::greater(), &PlaceObject::score);
	int sum = 0;
	for (size_t i = 0; i < things.size(); i++)
		if (i < CountingExhibits)
			sum += things[i].score;
		else if (isGrown(things[i]))
			sum += things[i].score2;
	return sum;
}

int MuseumScore::GetScore(const Records<PlacedInfo> &placed) {
	std::vector<PlaceObject> decorations, exhibits, pets;
	bool hasShowroom = false;
	for (auto &thing : placed) {
		auto row = thing->Row();
		if (!row) continue;
		(thing->type == PlaceType::Decoration ? decorations
		 : thing->type == PlaceType::Element  ? exhibits
		                                      : pets)
		    .push_back(*row);
		hasShowroom |= thing->type == PlaceType::Decoration && MuseumCollection::IsShowroomDecoration(thing->ID);
	}
	int sum = ScoreOfDecorations(decorations) +
	          ScoreOfExhibits(exhibits, [](auto &thing) { return thing.lv == MuseumCollection::MaxLv(thing); }) +
	          ScoreOfExhibits(pets, [](auto &pet) { return pet.lv == 4 || pet.lv == 5; });

	constexpr float CollectionCard = 0.2f, Showroom = 0.1f;
	float factor = 1;
	if (FileSaveData::Me->GProperty.functionAccess.collectionCard) factor += CollectionCard;
	if (hasShowroom) factor += Showroom;
	// Both parts are cut to whole numbers separately, before the marks are taken off: with the
	// card alone, a base of 50, a sum of 200 and a reduction of 30 give 60 + 240 - 30 = 270. A
	// reduction beyond the total gives 0.
	int showroom = int(factor * float(Museum::Instance->museumShowroom.GetBaseScore()));
	return std::max(0, showroom + int(factor * float(sum)) - Museum::Instance->museumIntrusionMark.GetReduceScore());
}

void MuseumScore::UpdateScore() {
	auto &museum = *Museum::Instance;
	Records<PlacedInfo> placed;
	for (PlaceType type : placeTypes) std::ranges::copy(museum.Placed(type), std::back_inserter(placed));
	museum.score = GetScore(placed);
	if (museum.score <= museum.maxScore) return;
	museum.maxScore = museum.score;
	static constexpr std::pair<int, std::string_view> steps[] = {
	    {1000, "1000+"},  {900, "900-1000"}, {800, "800-900"}, {700, "700-800"}, {600, "600-700"}, {500, "500-600"},
	    {400, "400-500"}, {300, "300-400"},  {200, "200-300"}, {100, "100-200"}, {50, "50-100"}};
	// A jump from 0 to 250 reports the steps 200, 100 and 50 at once; each is noted, so it is
	// reported once.
	for (auto [step, name] : steps) {
		if (museum.maxScore < step || Util::ArrayContain(museum.talkingDataRecord, step)) continue;
		museum.talkingDataRecord.push_back(step);
		TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", "收藏值", name);
	}
}

void MuseumScore::RecordsRankScore() {
	constexpr int OfWeek = 14, OfMonth = 16; // rows of rank_list_def
	int score = Museum::Instance->score;
	// Checked before the marks are added back, so a value of 0 is not noted, whatever the marks
	// are.
	if (score <= 0) return;
	score += Museum::Instance->museumIntrusionMark.GetReduceScore(); // the marks do not cost a place
	for (int row : {OfWeek, OfMonth}) LeaderboardMoudle::RecordsScoreOfRow(row, score);
}

}
