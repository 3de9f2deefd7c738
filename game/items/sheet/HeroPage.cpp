/*
 * Fills the hero's part of the character sheet: the left page with his picture, worn pieces, pet
 * and luck icon, and the right pages with who he is and what his attributes are. The Init methods
 * fill and show a page when its tab is chosen; after that Frame writes the visible ones again
 * about once a second, and LookAgain does so for the left one. A tap on a place goes through
 * NoteClick and then opens either a list to choose from or the pop-up of the worn piece, whose
 * callback comes back to UnLoadEquip.
 */
#include "game/items/sheet/HeroPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/home/AttributeNames.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/info/AttribRows.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/sheet/HeroViews.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/Uncovered.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/units/hero/BagEquipListPanel.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/role_def.h"

// Places 0 to 6 hold equipment and the pet stands right after them, so this number is both the
// name of its node and the end of the loop over the equipment.
static constexpr int PetPlace = 7;

static std::string Captioned(int caption, const std::string &text) { return Word(caption) + Word(Words::Colon) + text; }
static AttribRows HeroRows() {
	return {[](int id) { return Hero::GetHeroAttrib(id, true); }, true, true};
}

void HeroPage::Created() {
	// The nodes are named by their index, which OnClickEquipIcon reads back from the name, so
	// renaming one breaks its tap.
	for (int place = 0; place < PetPlace; place++)
		OnClick("Content/BG/1/Left/1/EquipList/" + AsText(place), &HeroPage::OnClickEquipIcon);
	OnClick("Content/BG/1/Left/1/EquipList/7", &HeroPage::OnClickEquipPet);
	Uncovered::screens->Add(*this, [this] { LookAgain(); });
}

/// What the screens above have taken can no longer be put on, and luck lasts a day.
void HeroPage::LookAgain() {
	// While another tab hides the left page there is nothing to renew; InitLeft_1 fills it in full
	// when it comes back.
	if (!At("Content/BG/1/Left/1")->Visible()) return;
	InitEquip();
	ShowLuck();
}

/// He changes while the player looks on: he and his companion grow hungry, his torch burns out, and he puts things on
/// in the screens above.
void HeroPage::Frame() {
	constexpr float Pause = 1;
	sinceShown += Clock::RealStep();
	// The time goes on adding up while the page is hidden, so once it is visible again the first
	// frame refills it at once if a second has passed.
	if (sinceShown < Pause || !At("Content/BG/1/Left/1")->Visible()) return;
	sinceShown = 0;
	InitEquip();
	// InitRight_1 and InitRight_2 also switch to their own page, so each may run here only while
	// that page is open; otherwise the player would be taken away from what he is reading.
	if (At("Content/BG/1/Right/1")->Visible()) InitRight_1();
	if (!At("Content/BG/1/Right/2")->Visible()) return;
	InitAttrib();
	InitRight_2();
}

void HeroPage::InitLeft_1() {
	At("Content/BG/1/Left/1")->Show(true);
	At("Content/BG/1/Left/2")->Show(false);
	SetText("Content/BG/1/Left/Null", "");
	InitEquip();
	// The vitals lie on right page 2, but InitRight_2 does not write them, so when a tab opens
	// they come from here.
	InitAttrib();
	ShowLuck();
}

void HeroPage::ShowLuck() {
	At("Content/BG/1/Left/1/DailyBuff/Icon")->Show(!DailyBuff::DailyBuffModule::Instance->buffIdList.empty());
}

void HeroPage::InitEquip() {
	Find<Image>("Content/BG/1/Left/1/Image")->sprite = SkinInfo::HeroPicture();
	NodeRef places = At("Content/BG/1/Left/1/EquipList");
	HeroViews::ShowWorn(places, BackpackModule::IsHaveEquipbyType);
	auto pet = PetData::GetFightPet(OperationPlace::Normal);
	// This refill changes the hero himself and not just the screen: the fighting pet is written
	// into his data, and a fresh Pet replaces the former one when there is none or its ID is 0.
	PlayerData::GetHero()->pet = pet && pet->ID != 0 ? *pet : Pet();
	HeroViews::ShowPet(places->At(AsText(PetPlace)), pet, PetData::GetPetNum() > 0);
}

void HeroPage::InitAttrib() {
	NodeRef list = At("Content/BG/1/Right/2/Scroll View/Viewport/Content/Live");
	ShowSectionTitle(list, 1923);
	HeroViews::ShowVitals(list);
}

static void ShowOnly(NodeRef pages, int page) {
	for (int other = 1; other <= 4; other++) pages->At(AsText(other))->Show(other == page);
	// PetsPage writes to the same "Null" text when its chosen pet cannot be shown, so it has to be
	// emptied for the other tabs.
	pages->Find<Text>("Null")->text = "";
}

void HeroPage::InitRight_1() {
	ShowOnly(At("Content/BG/1/Right"), 1);
	const HeroInfo &hero = *PlayerData::GetHero();
	auto *role = CSV::role_def::Get(hero.ID);
	// A hero without a row in the table leaves the page open with the texts it had before.
	if (!role) return;
	AttribRows rows = HeroRows();
	int attack = role->home_attack_type();
	// Each pair holds a path below the list and the finished text for it, so a new line on the
	// page needs just one more entry here and a node of that name.
	const std::pair<const char *, std::string> texts[] = {
	    {"Info/Title/Text", Word(69)},
	    {"Info/1", Captioned(70, hero.Name)},
	    {"Info/2", Captioned(71, DescFormat::GetDesc(role->role_career()))},
	    {"Info/3", Captioned(72, DescFormat::GetDesc(role->role_name()))},
	    {"Info/4", Captioned(73, Word(role->sex_id() == 1 ? 84 : 85))},
	    {"Introduction/Title/Text", Word(74)},
	    {"Introduction/1", DescFormat::GetDesc(role->role_desc())},
	    {"SkillDesc/Title/Text", Word(565)},
	    {"SkillDesc/1", DescFormat::GetDesc(role->special_skill_desc())},
	    {"HomeAttrib/Title/Text", Word(75)},
	    {"HomeAttrib/1", Captioned(76, HomeAttackWay(attack))},
	    {"HomeAttrib/2", rows.Line(35)},
	    {"HomeAttrib/3", rows.Line(34)},
	};
	NodeRef list = At("Content/BG/1/Right/1/Scroll View/Viewport/Content");
	for (auto &[place, text] : texts) list->Find<Text>(place)->text = text;
}

void HeroPage::InitRight_2() {
	ShowOnly(At("Content/BG/1/Right"), 2);
	HeroViews::ShowAttributes(At("Content/BG/1/Right/2/Scroll View/Viewport/Content"));
}

// Taps

void HeroPage::NoteClick(int index) {
	auto &seen = PlayerData::Me->explorationSchedule->ClickEquipIndexList;
	// Each place is noted once, so a second tap neither lengthens the saved list nor refills the
	// places.
	if (Util::ArrayContain(seen, index)) return;
	seen.push_back(index);
	InitEquip();
}

void HeroPage::OnClickEquipIcon(NodeRef slot) {
	int index = ToInt(slot->name);
	NoteClick(index);
	const PropInfo &piece = HeroInfo::EquipArray()[index];
	if (piece.ID == 0) {
		// The list is asked with the same shift by which ShowWorn turns a place into an equipment
		// type: places count from 0 and types from 1, so place 0 asks for type 1.
		if (auto panel = Open<BagEquipListPanel>()) panel->Init(index + 1, OperationPlace::Normal);
		return;
	}
	// The callback is not told which place it is for, so the index has to be stored before the
	// pop-up can call UnLoadEquip.
	ClickEquipIndex = index;
	// The pop-up may still be there when this page is gone, so the callback holds a Ref and tests
	// it before use.
	auto takeOff = [self = Ref(this)](int) {
		if (self) self->UnLoadEquip();
	};
	if (auto info = Open<PropInfoPanel>())
		info->Init({.type = piece.Type, .id = piece.ID, .num = 1, .inBag = true, .equipped = true, .sell = takeOff});
}

void HeroPage::OnClickEquipPet() {
	NoteClick(PetPlace);
	if (auto panel = Open<BuddyCabinListPanel>()) panel->Init(IntoBuddyCabinListPanelType::背包跳转, 0);
}

void HeroPage::UnLoadEquip() {
	if (ClickEquipIndex < 0) return;
	PropModule::UnloadEquip(ClickEquipIndex, OperationPlace::Normal);
	if (PlayerInfoPanel::Me) PlayerInfoPanel::Me->ResetInfo();
}
