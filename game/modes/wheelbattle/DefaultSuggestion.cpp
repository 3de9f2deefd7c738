/*
 * Builds one ready-made line-up, a hero with five companions and their attributes, as the data of
 * a SuggestData. Suggestions::Take falls back on it for the first stage when the service's answer
 * has no entry for that stage.
 */
#include "engine/base/Texts.h"
#include "game/modes/wheelbattle/Suggestions.h"
#include "game/save/FileSaveData.h"

namespace WheelBattle {

/// Values of the attributes 1, 4 to 25, 34 and 35.
static Json Attributes(std::string_view values) {
	Json map = Json::Object();
	int id = 1;
	for (const std::string &value : Split(values, " ")) {
		map.Set(AsText(id), value);
		// The values carry no ids, so their order decides: the 1st goes to 1, the 2nd to 4, the
		// 23rd to 25, the 24th to 34 and the 25th to 35. One value left out would shift all that
		// follow it.
		id = id == 1 ? 4 : id == 25 ? 34 : id + 1;
	}
	return map;
}

/// Companions take one to four lines of their column.
void SuggestLevelData::SetDefault() {
	struct Companion {
		const char *id, *position, *combat, *values;
	};
	// The blank that ends the first literal keeps 300 and 20 apart once the two are joined;
	// without it they would become 30020.
	constexpr const char *Eel = "19113.75 16 9 1301.38 5 3 440.38 323.7 323.7 323.7 323.7 5718 300 "
	                            "20 2500 80 0 2500 110 575 2518 210 0 1 4";
	const Companion companions[] = {
	    {"11031", "2_2", "28657",
	     "12513.75 16 9 1211.5 5 3 282.2 102.7 102.7 102.7 102.7 1318 300 "
	     "20 4500 80 0 1000 110 575 1518 210 0 1 9"},
	    {"11020", "4_0", "31150",
	     "16812.5 16 9 1544.25 5 3 120.65 120.65 120.65 120.65 120.65 1627 350 "
	     "30 1250 80 0 1000 110 575 1018 210 0 1 9"},
	    {"11010", "0_0", "41649", Eel},
	    {"11010", "1_0", "41649", Eel},
	    {"11010", "3_0", "41649", Eel},
	};
	Json pets = Json::Array();
	for (const auto &[id, position, combat, values] : companions)
		pets.Add(Json::Object()
		             .Set("ID", id)
		             .Set("position", position)
		             .Set("awakeLv", "5")
		             .Set("lv", "120")
		             .Set("combat", combat)
		             .Set("attribute", Attributes(values)));
	Json hero =
	    Json::Object()
	        .Set("heroID", "15")
	        .Set("position", "2_0")
	        .Set("combat", "27320")
	        .Set("headRing", "8")
	        .Set("heroSkinID", "3")
	        .Set("attribute", Attributes("5804 1365.01 26.7 17.33 80.83 12.64 1037.9 13.81 13.81 8.65 8.65 1282.18 500 "
	                                     "105.98 1758.6 95 0 1387.6 125 2610 4438.77 236 0 1 5"));
	// Marks the details as present in the player's language, so GetLevelSuggestData hands them out
	// without asking the service.
	language = FileSaveData::Me->GSystem.language;
	suggestDataList.push_back({.userID = 685264,
	                           .round = 1,
	                           .nickName = "最靓的崽",
	                           .data = Json::Object().Set("hero", hero).Set("petList", pets).Set("round", 1)});
}

} // namespace WheelBattle
