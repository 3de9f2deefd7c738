/*
 * Shows the lower row's buttons for opened functions and spreads the row to fit them.
 * SetFunctionBtnPosition picks a function to make room for, and SetBtnPosition chooses a layout by
 * how many opened functions count. Placing doesn't show a button: that is left to OpenFuncton, so
 * a newly opened function needs both. All of it reads the list in the player's save.
 */
#include "game/world/mainscreen/buttons/LowerRow.h"

#include "game/app/Util.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/function_open_def.h"

#include <algorithm>

/// Rows of function_open_def.
static constexpr int LostLand = 1, Artifacts = 2, WorldBoss = 3, Islands = 10, OwnMuseum = 11;

// A reference into the save, so what CountOpened assigns to it changes the player's own list.
static std::vector<int> &Opened() { return PlayerData::Me->explorationSchedule->OpenFunctionList; }
static bool IsOpen(int function) { return Util::ArrayContain(Opened(), function); }

void LowerRow::OpenFuncton() {
	NodeRef row = At("RightDown");
	row->At("Artifact")->Show(IsOpen(Artifacts));
	row->At("BossOfWorld")->Show(IsOpen(WorldBoss));
	row->At("IslandsPlunder")->Show(IsOpen(Islands));
	row->At("Museum")->Show(IsOpen(OwnMuseum));
	SwitchTotemExchange();
}

void LowerRow::SwitchTotemExchange() {
	auto &weapons = *Entry::ArcaneWeaponWarehouse::Instance;
	At("UpRight/TotemExchange")->Show(IsOpen(OwnMuseum) && !weapons.IsExchangShopLimit());
	At("UpRight/TotemExchange/RedPoint")->Show(weapons.IsShowRedPoint);
}

void LowerRow::SetFunctionBtnPosition() {
	if (IsOpen(LostLand) && IsOpen(Artifacts) && IsOpen(WorldBoss)) return SetBtnPosition(WorldBoss);
	SetBtnPosition(IsOpen(Artifacts) ? Artifacts : IsOpen(LostLand) ? LostLand : 0);
}

/// How many opened functions take part in the row. Drops those that are listed twice.
int LowerRow::CountOpened() {
	// Keeps the first of each and their order: 2, 3, 2 becomes 2, 3. A function without a row in
	// the table stays in the list but isn't counted.
	std::vector<int> once;
	for (int function : Opened())
		if (!Util::ArrayContain(once, function)) once.push_back(function);
	Opened() = once;
	return int(std::count_if(once.begin(), once.end(), [](int function) {
		auto *row = CSV::function_open_def::Find(function);
		return row && row->function_open_para2() == 1;
	}));
}

void LowerRow::SetBtnPosition(int BtnID) {
	using Places = std::vector<std::pair<const char *, float>>;
	const char *newest = BtnID == Artifacts || IsOpen(Artifacts) ? "Artifact" : "BossOfWorld";
	// Indexed by the count, 0 to 4, which is why the count is cut off at 4.
	const Places rows[] = {
	    {{"Plot", -165}, {"Achievement", -75}, {"Bag", 15}, {"Pet", 105}},
	    {{"Plot", -207}, {"Achievement", -117}, {newest, -27}, {"Bag", 63}, {"Pet", 153}},
	    {{"Plot", -250}, {"Achievement", -160}, {"Artifact", -70}, {"BossOfWorld", 20}, {"Bag", 110}, {"Pet", 200}},
	    {{"Plot", -292}, {"Achievement", -202}, {"Artifact", -112}, {"BossOfWorld", -22}, {"Bag", 68}, {"Pet", 158}},
	    {{"Plot", -360},
	     {"Achievement", -270},
	     {"Artifact", -180},
	     {"BossOfWorld", -90},
	     {"Bag", 0},
	     {"Pet", 90},
	     {"Museum", 450}},
	};
	NodeRef row = At("RightDown");
	auto place = [&](const char *name, float x) {
		NodeRef button = row->At(name);
		button->SetLocalPos({x, button->LocalPos().y});
	};
	// For 0 the basic row is taken whatever is open, and the list is left as it is.
	int count = BtnID == 0 ? 0 : std::min(CountOpened(), 4);
	// Two counted functions would normally mean artifact and boss. If only one of these is open,
	// as with 2 and 10, that row would leave a hole where the other belongs.
	bool hasGap = count > 1 && IsOpen(Artifacts) != IsOpen(WorldBoss); // the islands open before the world boss
	const Places withoutGap{{"Plot", -250}, {"Achievement", -160}, {newest, -70}, {"Bag", 20}, {"Pet", 110}};
	for (auto [button, x] : hasGap ? withoutGap : rows[count]) place(button, x);

	// Read after the placing, since the outer buttons hang on these two. In the basic row Plot at
	// -165 puts Task at -247, and Pet at 105 puts Box at 192, Salvage at 279 and IslandsPlunder at
	// 366.
	float plot = row->At("Plot")->LocalPos().x, pet = row->At("Pet")->LocalPos().x;
	place("Task", plot - 82);
	place("Box", pet + 87);
	place("Salvage", pet + 174);
	place("IslandsPlunder", pet + 261);
}

Vec3 LowerRow::GetFunctionBtnPosition(int id) const {
	static constexpr const char *Buttons[] = {"Bag", "Task", "Plot"};
	return id >= 1 && id <= 3 ? At("RightDown")->At(Buttons[id - 1])->WorldPos() : Vec3();
}
