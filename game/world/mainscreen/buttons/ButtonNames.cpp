/*
 * Writes the labels of the main screen's buttons from a table that pairs each path with the number
 * of a text. Two labels depend on the running festival and are set after the table has been gone
 * through. It keeps no state and simply overwrites, so it can be called again whenever the
 * language or the festival changes.
 */
#include "game/world/mainscreen/buttons/ButtonNames.h"

#include "engine/ui/Text.h"
#include "game/app/text/DescFormat.h"
#include "game/tasks/ActivitiesModule.h"
#include "tables/holiday_def.h"

/// Buttons and their words.
static constexpr std::pair<const char *, int> Names[] = {
    {"UpLeft/Shop", 690},
    {"UpLeft/LimitShop", 432},
    {"UpLeft/AccumulatedRecharge", 2703},
    {"UpLeft/MuseumSignIn", 3110},
    {"UpLeft/Codex", 2546},
    {"UpLeft/RightArray/NoviceBenefit", 2831},
    {"UpRight/Set", 649},
    {"UpRight/Ad", 1097},
    {"UpRight/RankList", 401},
    {"UpRight/ResourceRecovery", 3688},
    {"UpRight/Activity", 3147},
    {"UpRight/IslandAssassin", 3483},
    {"UpRight/TotemExchange", 3718},
    {"UpRight/FeastsGift", 31},
    {"UpRight/Recommend", 2559},
    {"UpRight/FixedRecommend", 2560},
    {"UpRight/LoginRecommend", 2565},
    {"RightDown/Task", 32},
    {"RightDown/Plot", 3026},
    {"RightDown/Achievement", 388},
    {"RightDown/Artifact", 1173},
    {"RightDown/BossOfWorld", 1349},
    {"RightDown/Bag", 34},
    {"RightDown/Hero", 35},
    {"RightDown/Pet", 1389},
    {"RightDown/Box", 1559},
    {"RightDown/Salvage", 2338},
    {"RightDown/IslandsPlunder", 2899},
    {"RightDown/Museum", 3096},
    {"RightDown/List1/Notice", 33},
    {"RightDown/List1/Target", 36},
    {"RightDown/List1/HomeAdornment", 441},
    {"RightDown/List2/PetList", 1390},
    {"RightDown/List2/FormUp", 1391},
    {"RightDown/List2/PetPhone", 1392},
    {"RightDown/List2/Awaken", 2353},
    {"RightDown/List3/MainTask", 1833},
    {"RightDown/List3/SideTask", 1834},
    {"HomeInvasion/Skill", 1800},
    {"HomeInvasion/PetList", 1801},
    {"HomeInvasion/Shop", 1802},
    {"IconsIncluded/PVP", 24},
    {"IconsIncluded/ThreeConsumer", 26},
    {"IconsIncluded/LostLand", 1162},
};

void ButtonNames::SetBtnName(Node &screen) {
	// Every path in the table must lead to a node with a Text named "Text" below it, because the
	// result is written to directly. A button that is renamed in the scene has to be renamed here
	// too.
	for (auto [button, word] : Names) screen.At(button)->Find<Text>("Text")->text = DescFormat::GetWorldStockDesc(word);

	// 0 stands for no festival and picks text 2715; with any other number the day's tasks are
	// called by text 2168.
	int festival = ActivitiesModule::GetHappenHolidy();
	screen.Find<Text>("UpLeft/DayTask/Text")->text = DescFormat::GetWorldStockDesc(festival ? 2168 : 2715);
	// Without a row for the festival the label keeps what it had. The name comes from the
	// festival's own row and is looked up with GetDesc, unlike the fixed words above.
	if (auto *row = CSV::holiday_def::Find(festival))
		screen.Find<Text>("UpLeft/Festival/Text")->text = DescFormat::GetDesc(row->name());
}
