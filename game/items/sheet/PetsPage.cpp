/*
 * Lists the hero's pets and shows the chosen one with its attributes and the buttons to feed it,
 * send it to fight or rest, and set it free. The choice is a text made of kind and index, such as
 * "2_0" for the first defender, and GetClickPet looks the pet up from it each time, so the text
 * has to be renewed when a pet moves to another list. Open fills the list before the details,
 * because an empty choice is filled in by the first entry. Feeding, a change of duty and a release
 * all end in Open.
 */
#include "game/items/sheet/PetsPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/engine/records/ShareLeft.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/HomeGuards.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/items/info/AttribRows.h"
#include "game/pets/PetWorth.h"
#include "game/pets/growth/PetFeeding.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/widgets/PetCell.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Hero.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <utility>

enum : int { Assists = 1585, OnGuard = 1586 };

static Records<Pet> &Defenders() { return PlayerData::Me->homeInvasion->PlacePetList; }

/// The fighter and the defenders stand first in the list, the latter as copies.
static bool IsListedAlready(const Pet &pet) {
	using enum PetProjectionType;
	// A guard is left out of the house only when a defender matches it, so one that is marked for
	// duty but has no such entry still appears in the list.
	return PetDuty::Serves(pet, 出战) ||
	       (PetDuty::Serves(pet, 家园防守) &&
	        std::ranges::any_of(Defenders(), [&](auto &defender) { return PetData::AreOne(*defender, pet); }));
}

void PetsPage::Created() {
	OnClick("Content/BG/1/Left/2/Free", &PetsPage::OnClickPetFree);
	OnClick("Content/BG/1/Right/4/Feed", &PetsPage::OnClickPetFeed);
	OnClick("Content/BG/1/Right/4/Fight", &PetsPage::OnClickPetBattle);
	OnClick("FreeHintUI/True", &PetsPage::OnClickFreeTrue);
	OnClick("FreeHintUI/False", &PetsPage::OnClickFreeFalse);
	SetText("FreeHintUI/True/Text", Word(Words::Confirm));
	SetText("FreeHintUI/False/Text", Word(Words::Cancel));
}

void PetsPage::Open() {
	// A choice whose pet can no longer be found is dropped here, and the first entry of the new
	// list takes its place. One that can still be found is kept.
	if (!GetClickPet()) ClickPetInfo.clear();
	InitLeft_2();
	InitRight_4();
}

// The list

void PetsPage::InitLeft_2() {
	At("Content/BG/1/Left/1")->Show(false);
	At("Content/BG/1/Left/2")->Show(true);
	SetText("Content/BG/1/Left/2/Free/Text", Word(672));
	// Only catching stops when the house is full.
	int count = PetData::GetPetNum();
	float room = Hero::GetHeroAttrib(Attributes::PetHouse, true);
	SetText("Content/BG/1/Left/2/Hint", Word(92) + Word(Words::Colon) + AsText(count) + "/" + AsText(room));
	// A full house is not yet too full: 10 pets with room for 10 do not show this, 11 do.
	At("Content/BG/1/Left/2/Others")->Show(float(count) > room);
	NodeRef list = At("Content/BG/1/Left/2/Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(list, "");
	auto fighting = PetData::GetFightPet();
	if (fighting->ID != 0) {
		// Building the list is more than drawing: it sets the fighter's Hp to the MaxHp stored so
		// far, before ClonePetItem works out MaxHp anew.
		fighting->Hp = fighting->MaxHp;
		ClonePetItem(Fights, 0, *fighting);
	}
	for (int i = 0; i < int(Defenders().size()); i++) {
		HomeGuards::KeepWounds(*Defenders()[i]);
		// The entry shows the original pet but carries the index of the copy, through which
		// ClonePetItem finds the wounds and GetClickPet finds the original again.
		ClonePetItem(DefendsHome, i, *PetData::Original(Defenders()[i]));
	}
	const auto &house = PlayerData::GetPetHouse();
	// The index is that in the house and not the row on the screen. If the first pet of the house
	// is the fighter, the entries are "1_0", "3_1", "3_2"; counting rows instead would make
	// GetClickPet return the wrong pet.
	for (int i = 0; i < int(house.size()); i++)
		if (!IsListedAlready(*house[i])) ClonePetItem(InPetHouse, i, *house[i]);
	// The choice is still empty here only when no entry was made, since the first one would have
	// filled it.
	SetText("Content/BG/1/Left/Null", ClickPetInfo.empty() ? PetTexts::WhyNone(PetWords::NoPets) : "");
}

void PetsPage::ClonePetItem(int PetType, int PetIndex, Pet &pet) {
	auto *species = CSV::pet_def::Find(pet.ID);
	// A pet without a row in the table gets no entry, and so it cannot become the first choice
	// either.
	if (!species) return;
	std::string key = Format("{0}_{1}", PetType, PetIndex);
	if (ClickPetInfo.empty()) ClickPetInfo = key;
	NodeRef item =
	    PanelUtil::CloneObj(At("Content/BG/1/Left/2/PetItem"), At("Content/BG/1/Left/2/Scroll View/Viewport/Content"));
	item->name = key;
	ShowPetIcon(item->At("Icon"), pet);
	std::string serves;
	if (PetType != InPetHouse)
		serves = InRed(Word(Words::OpenBracket) + Word(PetType == Fights ? 64 : OnGuard) + Word(Words::CloseBracket));
	item->Find<Text>("Name")->text = DescFormat::GetDesc(species->pet_name()) + serves;
	item->Find<Text>("Type")->text = Word(Words::RoleIs) + PetData::GetPetTypeDesc(pet.ID);
	// The pet is passed by reference, so both values are stored in it: an Hp below 0 becomes 0,
	// and MaxHp follows its present attributes.
	pet.Hp = std::max(pet.Hp, 0);
	pet.MaxHp = Truncate(PetData::GetBaseAttrib(pet, Attributes::Hp, true));
	// A guard keeps its wounds until it is healed, not only until the hero is home, and also when it has grown since.
	double share = PetType == DefendsHome ? PetData::PartOfHp(*Defenders()[PetIndex])
	                                      : PetData::HpLeft(pet, PetProjectionType::外出布阵);
	// The Hp shown comes from the share that is left and the new maximum, not from pet.Hp: a share
	// of 0.5 with a maximum of 300 reads 150/300.
	item->Find<Text>("Hp")->text =
	    Word(27) + Word(Words::Colon) + Format("{0}/{1}", HpOfShare(share, pet.MaxHp), pet.MaxHp);
	item->Find<Image>("Image")->sprite = LoadSprite::GetCommen(key == ClickPetInfo ? "ExClick_2" : "ExClick_1");
	item->Find<Button>("Image")->click.Add([this, key] { OnClickPet(key); });
}

// Swaps two pictures instead of building the list again, so the scroll position stays. The old
// mark has to go before ClickPetInfo changes, because the helper finds its item by that text; an
// item that is not in the list is passed over.
void PetsPage::OnClickPet(const std::string &key) {
	NodeRef list = At("Content/BG/1/Left/2/Scroll View/Viewport/Content");
	auto mark = [&](const char *picture) {
		if (NodeRef item = list->Child(ClickPetInfo))
			item->Find<Image>("Image")->sprite = LoadSprite::GetCommen(picture);
	};
	mark("ExClick_1");
	ClickPetInfo = key;
	mark("ExClick_2");
	InitRight_4();
}

// The kind is the number before the underscore, so "3_12" gives InPetHouse. GetClickPet asks for
// an empty choice before it calls this.
PetsPage::Kind PetsPage::ClickKind() const { return Kind(ToInt(Split(ClickPetInfo, "_")[0])); }

// The text names a position and not a pet: after one has left the house, the same text can mean
// its neighbour. That is why the question about setting free holds its pet in a pointer of its
// own.
std::shared_ptr<Pet> PetsPage::GetClickPet() const {
	if (ClickPetInfo.empty()) return nullptr;
	size_t index = size_t(ToInt(Split(ClickPetInfo, "_").back()));
	if (ClickKind() == Fights) {
		auto pet = PetData::GetFightPet();
		return pet->ID ? pet : nullptr;
	}
	const auto &list = ClickKind() == DefendsHome ? Defenders() : PlayerData::GetPetHouse();
	// Defenders are led back to their originals, so that feeding and the like reach the pet
	// itself. An index past the end gives null.
	return index < list.size() ? PetData::Original(list[index]) : nullptr;
}

// The chosen one

void PetsPage::InitRight_4() {
	NodeRef right = At("Content/BG/1/Right");
	auto pet = GetClickPet();
	auto *species = pet ? CSV::pet_def::Find(pet->ID) : nullptr;
	// Pages 1 to 3 belong to other tabs and are hidden in any case; page 4 needs a pet with a row
	// in the table.
	for (int page = 1; page <= 4; page++) right->At(AsText(page))->Show(page == 4 && species);
	right->Find<Text>("Null")->text = species || ClickPetInfo.empty() ? "" : Word(91);
	At("Content/BG/1/Left/2/Free")->Show(species && PetWorth::MayGo(*pet));
	if (!species) return;

	// This lambda may refer to the local pet, since rows lives no longer than the call. The
	// callbacks given to Uncovered::Keep can run later and therefore hold copies, among them the
	// shared pointer that keeps the pet alive.
	AttribRows rows{[&](int id) { return PetDuty::Shown(*pet, id); }, true, true};
	NodeRef list = right->At("4/Scroll View/Viewport/Content");
	ShowSectionTitle(list->At("Normal"), 66);
	rows.Show(list->At("Normal"), {4, 9, 5, 10, 6, 11, 7, 12, 8, 13, 14});
	ShowSectionTitle(list->At("Top"), 67);
	rows.ShowAdvanced(list->At("Top"));
	NodeRef others = list->At("Other");
	// It eats while he looks.
	Uncovered::Keep(others->Find<Text>("1"), [pet, load = species->food_load()] {
		// Widened before the multiplication, as in HeroViews::ShowPet, but a load of 0 reads 0%
		// here and not an empty text. 90 of 120 gives 75%.
		int percent = load > 0 ? int(int64_t(pet->FoodValue) * 100 / load) : 0;
		return Word(80) + Word(Words::Colon) + Format("{0}/{1}", pet->FoodValue, load) + Word(Words::OpenBracket) +
		       AsText(percent) + "%" + Word(Words::CloseBracket);
	});
	others->Find<Text>("2")->text = InvasionTexts::AttackType(species->home_attack_type());
	Uncovered::Keep(others->Find<Text>("3"), [feed = species->feed_item()] {
		return Word(81) + Word(Words::Colon) + AsText(BackpackModule::GetPropNum(PropType::Material, feed)) + "/1";
	});
	others->Find<Text>("4")->text = rows.Line(34) + "    " + rows.Line(35);
	SetPetBtnText();
}

void PetsPage::SetPetBtnText() {
	auto pet = GetClickPet();
	bool assists = pet && PetDuty::Serves(*pet, PetProjectionType::助战);
	// The place in the list decides first; whether the pet assists matters only for one from the
	// house.
	SetText("Content/BG/1/Right/4/Fight/Text", Word(ClickKind() == Fights        ? 124
	                                                : ClickKind() == DefendsHome ? OnGuard
	                                                : assists                    ? Assists
	                                                                             : 123));
	if (pet) ShowAsReady(At("Content/BG/1/Right/4/Fight"), PetDuty::MayToggleFighting(*pet));
	SetText("Content/BG/1/Right/4/Feed/Text", Word(122));
	// Frame sets the feed button, and calling it now keeps the button from showing the state of
	// the former pet until the next frame.
	Frame();
}

/// Whoever was full grows hungry, and feed comes in.
void PetsPage::Frame() {
	auto pet = GetClickPet();
	if (pet) ShowAsReady(At("Content/BG/1/Right/4/Feed"), !PetFeeding::Refusal(*pet));
}

void PetsPage::OnClickPetFeed() {
	// Only a successful feeding changes anything to show, so a refusal leaves the page as it is.
	if (auto pet = GetClickPet(); pet && PetFeeding::FeedOne(*pet)) Open();
}

void PetsPage::OnClickPetBattle() {
	using enum PetDuty::Outcome;
	constexpr int IsBusy = 349; // a text
	auto pet = GetClickPet();
	if (!pet || !CSV::pet_def::Find(pet->ID)) return;
	// A guard is not toggled from here; the player is only told why it stays.
	if (ClickKind() == DefendsHome) return Toast(PetDuty::StaysAtHome(*pet) ? int(StaysAtHome) : IsBusy);
	auto outcome = PetDuty::ToggleFighting(*pet);
	// The outcomes are themselves numbers of texts and go straight to Toast, except for the two
	// that share the text of a busy pet.
	Toast(outcome == IsAssisting || outcome == IsGuarding ? IsBusy : int(outcome));
	if (outcome != Rests && outcome != Serves) return;
	const auto &house = PlayerData::GetPetHouse();
	// The choice follows the pet to its new place. The fighter is the single entry "1_0", while
	// one that rests is sought in the house, so the third there becomes "3_2". If it were not
	// found, the index would equal the size, GetClickPet would return null and Open would choose
	// the first entry.
	ClickPetInfo = outcome == Serves
	                   ? "1_0"
	                   : Format("{0}_{1}", int(InPetHouse), int(std::ranges::find(house, pet) - house.begin()));
	Open();
}

// Setting free

void PetsPage::OnClickPetFree() {
	auto pet = GetClickPet();
	auto *species = pet ? CSV::pet_def::Find(pet->ID) : nullptr;
	if (!species) return;
	// The pet is held from the moment of the question, so the answer concerns the same one even if
	// the list or the choice has changed by then.
	leaving = pet;
	At("FreeHintUI")->Show(true);
	SetText("FreeHintUI/Title", Word(669));
	constexpr int ValuedGoes = 13262; // there may be another of its kind that would not be missed
	std::string name = DescFormat::GetDesc(species->pet_name());
	SetText("FreeHintUI/Desc",
	        Word(670) + "\n" + Word(Words::PartComesBack) + "\n\n" +
	            InRed(PetRelease::IsPlain(*pet) ? Word(671) + name
	                                            : Format(Word(ValuedGoes), name, pet->StarStrengthenLV)));
}

void PetsPage::OnClickFreeFalse() { At("FreeHintUI")->Show(false); }

void PetsPage::OnClickFreeTrue() {
	DeletePet();
	At("FreeHintUI")->Show(false);
}

void PetsPage::DeletePet() {
	if (!leaving) return;
	// The exchange empties leaving while handing the pet over, so a second tap on the button finds
	// null and releases nothing.
	PetRelease::Release({std::exchange(leaving, {})});
	// The indices behind the released pet move up, so the old text could name another one; Open
	// starts again from the first entry.
	ClickPetInfo.clear();
	Open();
}
