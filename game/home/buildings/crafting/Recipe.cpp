/*
 * Picks the rows of device_make that a building or a map device lists, and works out what a recipe
 * costs and how many can be made. A Recipe just points to its row and knows its place, so copies
 * are cheap but the table must outlive them. Bought rights and the hero's state are read anew at
 * each question, so answers may change between two calls.
 */
#include "game/home/buildings/crafting/Recipe.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/save/FileSaveData.h"
#include "game/shop/ActivityRecord.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/units/Hero.h"
#include "tables/device_def.h"

#include <algorithm>

namespace {

enum Listed { UpToItsLevel = 0, Always = 1 }; ///< make_show_type

const FunctionAccess &Rights() { return FileSaveData::Me->GProperty.functionAccess; }

int Effort(int each, int count) {
	// Multiplies in 64 bits, as a large count could overflow an int.
	return Rights().Practice_makes_perfect ? 0 : NumFormat::Count(int64_t(each) * count);
}

bool IsListed(const Recipe &recipe, const FunctionBuild &build) {
	auto *device = CSV::device_def::Find(recipe->make_device());
	if (!device || device->device_type() != build.Type) return false;
	int listed = recipe->make_show_type();
	// A building with ID 12 lists rows of this kind for device 12 or 13, but drops those for 11.
	// Rows marked Always skip the comparison, and other values are not listed.
	if (listed != Always && (listed != UpToItsLevel || recipe->make_device() < build.ID)) return false;
	if (recipe->unlock_is_show() == 0 && recipe.IsAbove(build)) return false;
	// A value of 1 shows locked recipes too. With 0 a recipe must be unlocked and not above the
	// building; with other values being unlocked is enough.
	return recipe->unlock_is_show() == 1 || recipe.IsUnlocked();
}

} // namespace

std::vector<Recipe> Recipe::ListedAt(const FunctionBuild &build) {
	std::vector<Recipe> listed;
	for (const auto &row : CSV::device_make::ms_table)
		if (IsListed(Recipe(row), build)) listed.emplace_back(row);
	return listed;
}

std::vector<Recipe> Recipe::ListedAt(int makeDevice) {
	std::vector<Recipe> listed;
	// The recipe needs the map as its place before IsUnlocked is asked, because the place is part
	// of the unlock condition.
	for (const auto &row : CSV::device_make::ms_table)
		if (Recipe recipe(row, OperationPlace::NewMap);
		    row.make_device() == makeDevice && (row.unlock_is_show() == 1 || recipe.IsUnlocked()))
			listed.push_back(recipe);
	return listed;
}

bool Recipe::IsUnlocked() const {
	return UnLcokCondition::ConditionIsFinish(row->unlock_type(), row->unlock_para1(), row->unlock_para2(),
	                                          row->unlock_para3(), row->unlock_type_is_all() != 0, place);
}

bool Recipe::IsAbove(const FunctionBuild &build) const { return row->make_device() > build.ID; }
bool Recipe::LacksRight() const { return row->is_make_pay7() != 0 && !Rights().UnlockTurret; }

Costs Recipe::Materials(int count) const {
	return Costs::Of(row->request_material_type(), row->request_material_id(), row->request_material_num())
	    .Times(count)
	    .In(place);
}

int Recipe::Vigour(int count) const { return Effort(row->request_vigor(), count); }
int Recipe::Food(int count) const { return Effort(row->request_food(), count); }
bool Recipe::LacksVigour(int count) const { return Hero::GetHeroVigor() < Vigour(count); }
bool Recipe::LacksFood(int count) const { return Hero::GetHeroFood() < Food(count); }

std::optional<int> Recipe::Left() const {
	if (row->limit_type() == Daily) return row->limit_times() - ActivityRecord::GetTodayMakePropTimes(row->id());
	if (row->limit_type() == Weekly) return row->limit_times() - ActivityRecord::GetWeekMakePropTimes(row->id());
	// Here the limit is on what is carried: with a limit of 5 and 3 in the bag, 2 are left. At
	// home this kind falls through to nothing.
	if (row->limit_type() == InBag && place == OperationPlace::NewMap)
		return row->limit_times() - Materials().Owned({row->disp_type(), row->disp_id()});
	return {};
}

// The 0 matters for InBag at home: Left gives nothing there, so not even one is allowed.
bool Recipe::IsWithinLimit(int count) const { return row->limit_type() == NoLimit || Left().value_or(0) >= count; }

int Recipe::GetMakeMaxCount(int needCount) const {
	// With 8 left of the limit, materials for 6, and 25 vigour at 5 each, the answer is 5.
	int most = Materials().TimesMet(std::min(needCount, Left().value_or(needCount)));
	// The test also guards the division, as Vigour is 0 for free recipes and with the right that
	// waives it.
	if (Vigour(1) > 0) most = std::min(most, Hero::GetHeroVigor() / Vigour(1));
	if (Food(1) > 0) most = std::min(most, Hero::GetHeroFood() / Food(1));
	// Gives 1 even when nothing can be made, so the result is no proof that the recipe can be
	// afforded.
	return std::clamp(most, 1, MostAtOnce);
}
