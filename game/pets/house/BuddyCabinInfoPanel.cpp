/*
 * Fills the page of one species, and builds the lists whose cells open such pages. Init looks up
 * the row, decides whether the species is secret, and creates a new pet from which the attributes
 * and the skill are read. Then each part is drawn, with Told putting question marks in place of
 * what a secret species hides.
 */
#include "game/pets/house/BuddyCabinInfoPanel.h"

#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/home/AttributeNames.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/info/AttribRows.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/pets/widgets/PetCell.h"
#include "game/pets/widgets/PetPortrait.h"
#include "game/pets/widgets/PetSkillBox.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

COMPONENT_NAME(BuddyCabinInfoPanel)

namespace {

enum : int { AttackKindIs = 1411, StarsAre = 1412, GrowthIs = 1413, NameIs = 1558, Race = 2393 };
constexpr const char *Unknown = "????????";

/// The chances that come with a power, which is the next attribute.
bool HasPower(int attribute) {
	// Each of these is followed by its power, so 17 is shown in one line with 18.
	constexpr int DoubleHit = 17, StrikeBack = 20, Critical = 23;
	return attribute == DoubleHit || attribute == StrikeBack || attribute == Critical;
}

std::string LinesOrNothing(const std::vector<std::string> &lines) {
	return lines.empty() ? Word(Words::None) : Join(lines, "\n");
}

} // namespace

void BuddyCabinInfoPanel::ListSpecies(const std::vector<int> &ids, NodeRef item, NodeRef list) {
	// Cells of an earlier call go first, so the list can be filled again after each search.
	Util::RemoveChildren(list);
	for (int id : ids) {
		auto *species = CSV::pet_def::Get(id);
		// An id without a row gets no cell.
		if (!species) continue;
		auto cell = Util::CloneObj(item, list)->Get<PetCell>();
		cell->node->name = AsText(id);
		cell->ShowSpecies(*species);
		cell->OnTap([id] {
			if (auto page = Open<BuddyCabinInfoPanel>()) page->Init(id);
		});
	}
}

void BuddyCabinInfoPanel::Created() {
	OnClick("InfoBtn", [this] {
		// Before Init, or after an unknown id, there is no row to show.
		if (pet_Def) PropInfoPanel::Show(PropType::Pet, pet_Def->id(), 1);
	});
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void BuddyCabinInfoPanel::Init(int petID) {
	pet_Def = CSV::pet_def::Get(petID);
	// Nothing below works without the row, so an unknown id closes the page.
	if (!pet_Def) return LoadPanel::ClosePanel(node);
	// Must be set before the parts are drawn, as Told and the portrait depend on it.
	IsUnknow = PetData::IsSecret(*pet_Def);
	auto pet = PetData::CreatPet(petID);
	InitLeft();
	InitRightUp(*pet);
	InitRightCenter();
	InitRightGetWay();
	Find<PetSkillBox>("Skill")->Show(pet, false);
}

std::string BuddyCabinInfoPanel::Told(std::string text) const { return IsUnknow ? Unknown : text; }

void BuddyCabinInfoPanel::InitLeft() {
	int id = pet_Def->id();
	auto portrait = Find<PetPortrait>("Pet");
	IsUnknow ? portrait->ShowSecret(id, Unknown) : portrait->ShowSpecies(id);
	SetText("Name", Word(NameIs) + Told(PetTexts::Name(id)));
	SetText("Race", PetTexts::Labelled(Word(Race), Told(PetData::GetPetRaceName(id))));
	SetText("Stars", Word(StarsAre) + Told(AsText(pet_Def->star_level())));
	SetText("Growth", Word(GrowthIs) + Told(AsText(pet_Def->grow_value())));
	SetText("Desc", Told(DescFormat::GetDesc(pet_Def->pet_desc())));
	// The info panel would tell what the question marks hide.
	At("InfoBtn")->Show(!IsUnknow);
}

void BuddyCabinInfoPanel::InitRightUp(Pet &pet) {
	SetText("Attributes/Kind", Word(Words::RoleIs) + Told(PetData::GetPetTypeDesc(pet.ID)));
	SetText("Attributes/AttackKind", Word(AttackKindIs) + Told(DescFormat::GetDesc(pet_Def->atk_type_desc())));
	SetText("Attributes/Attack", Word(PetWords::AttackIs) + Told(AsText(PetData::GetPetBookAtt(pet))));
	SetText("Attributes/Defence", Word(PetWords::DefenceIs) + Told(AsText(PetData::GetPetBookDefend(pet))));
	// The other lines are called by their attributes.
	AttribRows rows{[&](int id) { return PetData::GetBookBaseAttrib(pet, id); }, true, true};
	for (const NodeRef &line : At("Attributes")->Children()) {
		// Lines with a name that is no number, such as Kind or Attack, were filled above and are
		// passed over here.
		auto id = ReadInt(line->name);
		if (!id) continue;
		// A secret species keeps the attribute's name and loses only its value. A chance takes its
		// power from the next id; other attributes stand alone.
		line->Find<Text>("")->text = IsUnknow        ? PetTexts::Labelled(AttributeName(*id), Unknown)
		                             : HasPower(*id) ? rows.Line(*id, *id + 1)
		                                             : rows.Line(*id);
	}
}

void BuddyCabinInfoPanel::InitRightCenter() {
	std::vector<std::string> lines;
	// Type, both parameters and description of a condition share one index in four columns.
	for (int i = 0; i < pet_Def->unlock_type().size(); i++) {
		int type = pet_Def->unlock_type()[i];
		// Zero or less marks an unused place.
		if (type <= 0) continue;
		bool isMet = PetData::UnLockConditionIsFinish(type, float(pet_Def->unlock_para1()[i]),
		                                              float(pet_Def->unlock_para2()[i]));
		// Not passed through Told: a secret species has to show what will reveal it.
		lines.push_back(DescFormat::GetDesc(pet_Def->unlock_desc()[i]) +
		                (isMet ? Word(Words::IsMet) : InRed(Word(Words::IsNotMet))));
	}
	SetText("Conditions", LinesOrNothing(lines));
}

void BuddyCabinInfoPanel::InitRightGetWay() {
	std::vector<std::string> lines;
	// A first entry of "0" stands for no way at all and leaves the list empty. It is read inside
	// the loop, so a column without entries is never indexed.
	for (std::string_view way : pet_Def->get_way_desc())
		if (pet_Def->get_way_desc()[0] != "0") lines.push_back(DescFormat::GetDesc(way));
	SetText("GetWay", Told(LinesOrNothing(lines)));
}
