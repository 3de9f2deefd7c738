/*
 * Shows what a smithy's recipe can turn into, and tells the guide where to point during the first
 * visit. Init shows the workshop and then lets CountLuck enter its recipes among the counters that
 * Crafting uses for promised pieces. ShowProduct has one layout for a single certain piece and
 * another with cards for several possible ones. GetGuidePosition not only answers: it can also
 * move the guide's step forward.
 */
#include "game/home/buildings/crafting/SmithyPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/home/AttributeNames.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/items/PropModule.h"
#include "game/items/info/AttribRows.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(SmithyPanel)

namespace {

// The steps run from 26 to 30 and are compared with the player's GuideID, so inserting one shifts
// the meaning of those after it.
enum Steps { SeeTheMaterials = 26, BuildIt, ChooseTheAxe, MakeIt, Leave };
constexpr int AxeRecipe = 30;
constexpr int ShownResults = 3;

} // namespace

void SmithyPanel::Init(FunctionBuild *info) {
	// CountLuck walks the recipes of the workshop on show, so it has to wait until there is one.
	if (ShowWorkshop(info)) CountLuck();
}

void PieceCrafting::CountLuck() const {
	// The key is the recipe's id as text, just as Crafting looks it up. Without an entry there, no
	// pieces are counted and none is promised.
	for (const Recipe &recipe : Recipes()) PlayerData::Me->PropMakeTimesDic.Add(AsText(recipe->id()), 0);
}

void SmithyPanel::AfterStep() {
	// Drops the player's choice, so that the panel chooses a first recipe again.
	ClickPropID = 0;
	Init(ThisBuild.get());
}

std::vector<CraftingPanel::Obstacle> SmithyPanel::Obstacles() const {
	using enum Obstacle;
	std::vector minded{Unbuilt, WornOut, Locked, Strength, Limit, Materials, Level};
	// While the guide is open a tired or hungry hero is not turned away.
	if (GuidePanel::Me) std::erase(minded, Strength);
	return minded;
}

std::string PieceCrafting::GetEquipAttribDesc(int EquipID, int lineNum) {
	std::string text;
	for (int id = 1; EquipID != 0 && id <= Attributes::HomeVision; id++)
		if (float value = PropModule::GetEquipAttrib(EquipID, id); value != 0) // a maul is slow
			text += AttributeName(id) + "  " + InRed(AttributeGain(id, value)) + (id % lineNum == 0 ? "\n" : "  ");
	return text;
}

void PieceCrafting::ShowProduct(const Recipe &recipe) {
	bool isSingle = recipe->target_id().size() == 1;
	At("Center/Right/Image")->Show(!isSingle);
	At("Center/Right/Type2")->Show(isSingle);
	SetText(isSingle ? "Center/Right/Type2/Name" : "Center/Right/Image/Name",
	        PropModule::GetPropName(recipe->disp_type(), recipe->disp_id()));
	// Leaves here, since the cards are hidden for a single result.
	if (isSingle) return SetText("Center/Right/Type2/Desc", GetEquipAttribDesc(recipe->target_equip_disp_id()[0], 3));
	for (int i = 0; i < ShownResults; i++) ShowResult(recipe, i);
}

void PieceCrafting::ShowResult(const Recipe &recipe, int index) {
	NodeRef card = At(Format("Center/Right/Image/{0}", index + 1));
	card->Show(index < recipe->target_id().size());
	// Keeps the columns below from being read past their end: a recipe with two results hides the
	// third card and stops.
	if (!card->Shown()) return;
	card->Find<Image>("Icon")->sprite =
	    LoadSprite::GetMaterialSprite(recipe->target_type()[index], recipe->target_id()[index], -1);
	// The same right switches the chances in RollUnit, so the two choices have to stay in step.
	bool isLucky = FileSaveData::Me->GProperty.functionAccess.JuniorBlacksmith;
	card->Find<Text>("1")->text =
	    DescFormat::GetDesc((isLucky ? recipe->target_rand_pay5_desc() : recipe->target_desc2())[index]);
	card->Find<Text>("2")->text = DescFormat::GetDesc(recipe->target_desc3()[index]);
	card->Find<Text>("Scroll View/Viewport/Content/3")->text =
	    Trim(GetEquipAttribDesc(recipe->target_equip_disp_id()[index], 1));
}

Vec3 SmithyPanel::GetGuidePosition(int GuideID) const {
	if (!ThisBuild) return PositionOf({});
	bool isBuilt = ThisBuild->IsBuild;
	switch (GuideID) {
	case SeeTheMaterials:
	case BuildIt:
		if (!isBuilt) return PositionOf(At(GuideID == BuildIt ? "Top/Button" : "Top/Matrial/ClickScope"));
		PlayerData::Me->explorationSchedule->GuideID = ChooseTheAxe; // a game that was left between the two
		// This call points at nothing; the new step takes effect when the position is asked for
		// with it.
		break;
	case ChooseTheAxe:
		if (!isBuilt) break;
		Find<Scroll>("Center/Left/Scroll View")->SetPosition({0, 1}); // or the hand would leave the screen with the axe
		// The entry is found by its node name, which is the number of the recipe.
		return PositionOf(node->Child(Format("Center/Left/Scroll View/Viewport/Content/{0}", AxeRecipe)));
	case MakeIt: return PositionOf(At("Center/Right/Button"));
	case Leave:
		// Without the building it falls through to the empty position, as the unbuilt case does
		// for ChooseTheAxe.
		if (isBuilt) return PositionOf(At("Ret"));
	}
	return PositionOf({});
}
