/*
 * A small window with several views, of which Show turns on one and clears what the last use left
 * behind. The Init methods then fill that view and set what confirming does: either the caller's
 * function at once, or, in a choice, that of the cell which is tapped. OnClickTrueBtn runs it
 * after closing. The notes in "5" are apart from the views: they are shown and hidden on their
 * own, over whatever is there.
 */
#include "game/modes/handymen/roster/HandymanSmallHintPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/costs/Costs.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tables/partner_def.h"
#include "tables/pet_def.h"

COMPONENT_NAME(HandymanSmallHintPanel)
SCREEN(HandymanSmallHintPanel, .taps = Screen::Guided)

static constexpr const char *Cells = "4/Scroll View/Viewport/Content";

void HandymanSmallHintPanel::Created() {
	OnClick("", [this] { OnClickOutside(); });
	for (int view = Question; view <= Choice; view++) {
		std::string path = AsText(view);
		// A long text is only read, so it has a button to go back and none to confirm or refuse.
		if (view == LongText) {
			OnClick(path + "/Ret", [this] { LoadPanel::ClosePanel(node); });
			continue;
		}
		OnClick(path + "/True", [this] { OnClickTrueBtn(); });
		OnClick(path + "/False", [this] { LoadPanel::ClosePanel(node); });
	}
	At("5")->Show(false);
}

// Forgets the former answer, so that a reused window cannot run it. For that reason callers set
// `answer` and IsEnough only after this.
void HandymanSmallHintPanel::Show(int view, std::string title, std::string desc) {
	shown = view;
	answer = {};
	IsEnough = true;
	for (int other = Question; other <= Choice; other++) At(AsText(other))->Show(other == view);
	std::string path = AsText(view);
	// Views differ in their parts: one has no title, the choice has no description, and the long
	// text keeps its own in a scroll view.
	if (view != Untitled) SetText(path + "/Title", std::move(title));
	if (view == Choice) ShowAsReady(At(path + "/True"), false); // until somebody is chosen
	if (view == LongText)
		SetText(path + "/Scroll View/Viewport/Content/Desc", std::move(desc));
	else if (view != Choice)
		SetText(path + "/Desc", std::move(desc));
}

// With `isEnough` false, confirming only says that something is lacking; the window stays and the
// callback does not run.
void HandymanSmallHintPanel::Init(std::string title, std::string desc, Vec3, int type, std::function<void()> callback,
                                  bool isEnough) {
	Show(type, std::move(title), std::move(desc));
	answer = std::move(callback);
	IsEnough = isEnough;
}

void HandymanSmallHintPanel::Init(std::string title, Vec3, std::function<void(int)> callback) {
	Show(Choice, std::move(title));
	Util::RemoveChildren(At(Cells));
	for (auto &[key, handyman] : Roster()) {
		int id = handyman->ID;
		// Leaves out scientists and those busy elsewhere. A worker on an errand is still offered,
		// because PlaceSceneID is not asked.
		if (!HandyManModule::IsWorker(id) || handyman->OtherUserType != None) continue;
		// Each cell keeps its own copy of the callback, as the parameter is gone when the tap
		// comes.
		AddCell(AsText(id), LoadSprite::GetHandymanIcon(CSV::partner_def::Find(id)->res_id()),
		        [callback, id] { callback(id); });
	}
}

void HandymanSmallHintPanel::Init(std::string title, Vec3 position,
                                  std::function<void(std::shared_ptr<Pet>)> callback) {
	Show(Choice, std::move(title));
	Util::RemoveChildren(At(Cells));
	Records<Pet> pets = PlayerData::GetPetHouse();
	Util::Sort(
	    pets, 1, [](auto &pet) { return pet->StarStrengthenLV; }, [](auto &pet) { return pet->awakenLv; });
	for (size_t i = 0; i < pets.size(); i++) {
		auto *row = CSV::pet_def::Find(pets[i]->ID);
		// A pet without a row gets no cell, so the numbers in the cells' names can have gaps. The
		// callback gets the pet itself and does not depend on them.
		if (!row) continue;
		NodeRef cell = AddCell(AsText(int(i)), LoadSprite::GetUnitIcon(row->res_id()),
		                       [callback, pet = pets[i]] { callback(pet); });
		cell->Find<Image>("Icon")->color = PetData::GetPetColor(pets[i]->awakenLv);
		cell->Find<Text>("Lv")->text = Word(Words::LevelIs) + AsText(pets[i]->StarStrengthenLV);
	}
	PutBelow("4", position);
}

void HandymanSmallHintPanel::Init(const OrderedMap<std::string, std::vector<std::string>> &notes, Vec3 position) {
	// Asking again for the same place while the notes are open leaves them as they are, even if
	// the new notes differ.
	if (At("5")->Shown() && notesAt == position) return;
	notesAt = position;
	NodeRef lines = At("5/Content");
	Util::RemoveChildren(lines);
	for (auto &[heading, texts] : notes) {
		Util::CloneObj(At("5/TitleItem"), lines)->Find<Text>("")->text = heading;
		Util::CloneObj(At("5/TextItem"), lines)->Find<Text>("")->text = Join(texts, "\n");
	}
	At("5")->Show(true);
	PutBelow("5", position);
}

// Tapping a cell chooses it, and tapping it again takes that back. The answer and the look of the
// confirm button follow the mark.
NodeRef HandymanSmallHintPanel::AddCell(std::string name, const Sprite *icon, std::function<void()> choose) {
	NodeRef cell = Util::CloneObj(At("4/Item"), At(Cells));
	cell->name = std::move(name);
	cell->Find<Image>("Icon")->sprite = icon;
	cell->Find<Text>("Lv")->text = "";
	cell->Find<Button>("")->click.Set([this, cell, choose] {
		// Read before the loop, which takes the mark off all cells, this one included.
		bool wasChosen = cell->At("Click")->Shown();
		for (const NodeRef &other : At(Cells)->Children()) other->At("Click")->Show(false);
		cell->At("Click")->Show(!wasChosen);
		answer = wasChosen ? nullptr : choose;
		ShowAsReady(At("4/True"), !wasChosen);
		At("5")->Show(false);
	});
	return cell;
}

// Moves to the point in world space, then down in local units by half the box's height and half
// the gap: a height of 200 gives (200 + 80) / 2 = 140.
void HandymanSmallHintPanel::PutBelow(std::string_view view, Vec3 position) {
	constexpr float Gap = 80;
	NodeRef box = At(view);
	box->SetWorldPos(position);
	Vec3 place = box->LocalPos();
	box->SetLocalPos({place.x, place.y - (box->Size().y + Gap) / 2, place.z});
}

void HandymanSmallHintPanel::OnClickTrueBtn() {
	if (!IsEnough) return Toast(Costs::NotEnough);
	// With nothing to run, a choice asks for one, while the other views do nothing and stay open.
	if (!answer) return shown == Choice ? Toast(Words::NothingChosen) : void();
	// Taken out before closing, so that the call needs nothing of this panel any more, and the
	// action may open another window.
	auto action = std::exchange(answer, {});
	LoadPanel::ClosePanel(node);
	action();
}

// The notes go in any case, but a choice stays open: it is left by its own buttons.
void HandymanSmallHintPanel::OnClickOutside() {
	At("5")->Show(false);
	if (shown != Choice) LoadPanel::ClosePanel(node);
}
