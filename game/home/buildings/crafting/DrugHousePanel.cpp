/*
 * Fills the right side of the screens for goods and defences, and can put kitchen and apothecary
 * behind two tabs on one screen. Both Init functions lead to ShowWorkshop of the base; the tabbed
 * one goes through ShowTab, which marks the open tab afterwards. ShowProduct describes a recipe
 * and hands a defence on to ShowDefence, which writes its fighting values line by line.
 */
#include "game/home/buildings/crafting/DrugHousePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/home/AttributeNames.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/items/ItemLimits.h"
#include "game/items/PropModule.h"
#include "game/ui/Toast.h"
#include "game/units/Attributes.h"
#include "tables/building_def.h"

COMPONENT_NAME(DrugHousePanel)

namespace {

enum { FoodTab = 117, MedicineTab = 118, RaiseDrugHouseFirst = 332, Blast = 1825 };
// The order here is the order on the screen. The twelve ids fill Attrib/1 to Attrib/12 and the
// home attack follows on Attrib/13, so a new id needs one more text node.
constexpr int DefenceAttributes[] = {1, 4, 9, 5, 6, 7, 8, 10, 11, 12, 13, 14};

constexpr struct {
	const char *path;
	int word, deviceType;
} Tabs[] = {{"Tag/1", FoodTab, DeviceType::Kitchen}, {"Tag/2", MedicineTab, DeviceType::Apothecary}};

// Fills a throwaway building that has nothing but its ID, to read the buff without one standing on
// the map. The text starts with a comma because it is appended to the home attack line.
std::string BlastOf(int building) {
	DefenseBuild sample{.ID = building};
	DefendBuildModule::InitDefendBuff(sample);
	const DefendBuff &can = sample.defendBuff;
	return can.IsCanExplosion ? Punctuation::Comma() + Word(Blast) + AsText(can.BlastRadius()) : "";
}

} // namespace

void DrugHousePanel::Init() {
	constexpr float RoomForTabs = 28;
	At("Title")->Parent()->SetLocalPos({-RoomForTabs, 0});
	At("Tag")->Show(true);
	for (auto tab : Tabs) {
		At(tab.path)->Find<Text>("Text")->text = Word(tab.word);
		// The tab is captured by value, since the loop variable is gone by the time of the tap.
		Find<Button>(tab.path)->click.Set([this, tab] { OnClickTag(tab.deviceType); });
	}
	auto *kitchen = BuildGenerate::GetFunctionBuildByType(DeviceType::Kitchen);
	// With neither building there, null goes on to ShowTab, where ShowWorkshop answers false and
	// nothing is marked.
	ShowTab(kitchen ? kitchen : BuildGenerate::GetFunctionBuildByType(DeviceType::Apothecary));
}

void DrugHousePanel::OnClickTag(int BuildType) {
	if (IsWorking()) return; // another tab would end the work
	auto *build = BuildGenerate::GetFunctionBuildByType(BuildType);
	if (!build) return Toast(NotBuilt);
	ShowTab(build);
}

void DrugHousePanel::ShowTab(FunctionBuild *build) {
	// Must come before the loop, which reads build->Type.
	if (!ShowWorkshop(build)) return;
	for (auto tab : Tabs)
		Find<Image>(tab.path)->sprite = LoadSprite::GetCommen(tab.deviceType == build->Type ? "TagBG_2" : "TagBG_1");
}

std::vector<CraftingPanel::Obstacle> DrugHousePanel::Obstacles() const {
	using enum Obstacle;
	// A locked recipe is reported as locked before its materials are looked at. Weight is not
	// minded here.
	return {Unbuilt, WornOut, Locked, Level, Strength, Limit, Materials, Right};
}

bool GoodsCrafting::MakesDefence(const Recipe &recipe) const {
	constexpr int Defence = 4; // a target_type of devices on a map
	// At home the building decides for all its recipes; on a map there is none, so the first
	// result of the recipe has to tell.
	if (!IsOnMap()) return ThisBuild->Type == DeviceType::DefenceWorkshop;
	return !recipe->target_type().empty() && recipe->target_type()[0] == Defence;
}

void GoodsCrafting::ShowProduct(const Recipe &recipe) {
	int type = recipe->disp_type(), id = recipe->disp_id();
	bool isDefence = MakesDefence(recipe);
	std::string kind = isDefence ? "  " + Word(Words::Kind) + PropModule::GetPropTypeDesc(type) : "";
	SetText("Center/Right/Name", PropModule::GetPropName(type, id) +
	                                 Format(Word(Words::LevelAndMore), PropModule::GetPropLv(type, id), kind));
	// IsOnMap is asked first, because ThisBuild must not be dereferenced on an expedition.
	SetText("Center/Right/Hint", !IsOnMap() && recipe.IsAbove(*ThisBuild) ? Word(RaiseDrugHouseFirst) : "");
	std::string about = isDefence ? "" : PropModule::GetPropDesc(type, id),
	            trait = DescFormat::GetDesc(recipe->target_desc1());
	// Without a line break find gives npos, and substr keeps the whole text.
	about = about.substr(0, about.find('\n')); // a material says there that it is made here
	SetText("Center/Right/About/Desc", about);
	Find<Image>("Center/Right/About/Icon")->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
	if (ItemLimits::IsNeedless(type, id)) trait = Word(ItemLimits::NeedsNoDraught);
	SetText("Center/Right/Trait", trait == about ? "" : trait); // a mere material has nothing to add
	At("Center/Right/About")->Show(!isDefence);
	At("Center/Right/Attrib")->Show(isDefence);
	if (isDefence) ShowDefence(id);
}

void GoodsCrafting::ShowDefence(int building) {
	auto *row = CSV::building_def::Get(building);
	// ShowProduct has already shown this block, so it is hidden again when the building has no
	// row.
	if (!row) return At("Center/Right/Attrib")->Show(false);
	auto value = [=](int id) { return DefendBuildModule::GetDefendBuildAttrib(building, id); };
	int line = 0;
	auto add = [&](std::string text) { SetText(Format("Center/Right/Attrib/{0}", ++line), std::move(text)); };
	for (int id : DefenceAttributes) add(AttributeLine(id, AsText(Truncate(value(id)))));
	add(HomeAttackLine(row->home_attack_type(), value(Attributes::HomeVision)) + BlastOf(building));
}
