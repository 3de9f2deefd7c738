/*
 * Shows the wheel with its prizes, lets the player pick the prizes of the open slots, and plays
 * the draw. Init paints tokens and slots from the store, and runs again after each pick, each
 * answered draw and each renewal. A draw is settled in NewLimitStoreData first; the slot it
 * reports only tells WaitDraw where the light must stop. IsDrawing is set while the light runs and
 * holds back closing, picking and a further draw.
 */
#include "game/shop/mall/limited/NewLimitDrawPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/gestures/ListenClickEventType.h"

#include <algorithm>

COMPONENT_NAME(NewLimitDrawPanel)

namespace {
enum { OneAtATime = 3162, AboutWheel = 3164 };
constexpr int Slots = 8;

/// The big prize first.
std::vector<int> ChoosableSlots() {
	// The big prize has a slot type of its own, so GetChoosePrizeIndex leaves it out and the
	// insertion makes no duplicate.
	std::vector<int> slots = NewLimitStoreData::OfGame().GetChoosePrizeIndex();
	if (NewLimitStoreData::OfGame().GetBigPrizeIndex() >= 0)
		slots.insert(slots.begin(), NewLimitStoreData::OfGame().GetBigPrizeIndex());
	return slots;
}
} // namespace

void NewLimitDrawPanel::Created() {
	// Runs before this panel listens to `renewed`; the Init at the end paints the result, so a
	// change here needs no second pass.
	NewLimitStoreData::OfGame().ResetByTime();
	OnClick("Ret", [this] {
		if (!IsDrawing) LoadPanel::ClosePanel(node);
	});
	OnClick("Help", [] { Tell(Word(Words::Note), Word(AboutWheel), Align::MiddleLeft); });
	OnClick("Draw", &NewLimitDrawPanel::OnClickDraw);
	OnClick("TopProp", [this] {
		if (auto slots = ChoosableSlots(); !slots.empty()) InitPropChooseUI(slots[0]);
	});
	HidesOn("PropChooseUI", {"Ret", "True"});
	// The picks go with the old wheel, and the slot shown in the picker may not be open on the new
	// one, so the picker closes first.
	NewLimitStoreData::renewed->Add(*this, [this] {
		At("PropChooseUI")->Show(false);
		Init();
	});
	Init();
}

void NewLimitDrawPanel::Frame() {
	SetText("Countdown", Word(Words::AfreshIn) + NewLimitStoreData::OfGame().GetDrawUpdateTime());
	if (Input::KeyDown(KeyCode::L)) OnClickDraw();
}

void NewLimitDrawPanel::Init() {
	SetText("Tokens", HaveAndNeed(NewLimitStoreData::OfGame().NavigationOrder, 1));
	// The panel has eight places; slots of the table beyond them are not drawn.
	int slots = std::min(int(NewLimitStoreData::OfGame().GetSlotTypes().size()), Slots);
	for (int slot = 0; slot < slots; slot++) ShowSlot(At(Format("Pool/{0}", slot)), slot);
}

// Serves the wheel and the row of boxes in the picker. The background follows the slot type, which
// is -1, 0 or 1, as in BoxBG_-1 for the big prize.
void NewLimitDrawPanel::ShowSlot(const NodeRef &place, int slot) {
	place->Find<Image>("")->sprite =
	    LoadSprite::GetLimitShop_NewPic(Format("BoxBG_{0}", NewLimitStoreData::OfGame().GetSlotTypes()[slot]));
	if (auto prize = NewLimitStoreData::OfGame().GetSlotProp(slot))
		return PutItem(place, prize->Type, prize->ID, prize->Num);
	Put(place, "Icon", LoadSprite::GetLimitShop_NewPic("Draw_Null"));
	Put(place, "Num", "");
	Tap(place, "", [this, slot] { InitPropChooseUI(slot); });
}

void NewLimitDrawPanel::InitPropChooseUI(int slot) {
	if (IsDrawing) return;
	At("PropChooseUI")->Show(true);
	Empty("PropChooseUI/Box");
	for (int one : ChoosableSlots()) {
		NodeRef place = AddEntry("PropChooseUI/Box", one);
		ShowSlot(place, one);
		// ShowSlot sets a tap on empty slots alone; here a filled one must lead to its options
		// too.
		Tap(place, "", [this, one] { InitPropChooseUI(one); });
	}
	Mark("PropChooseUI/Box", slot);
	Empty("PropChooseUI/Options");
	int index = 0, pick = NewLimitStoreData::OfGame().GetChooseIndex(slot);
	for (auto &option : NewLimitStoreData::OfGame().GetOptions(slot)) {
		NodeRef entry = AddEntry("PropChooseUI/Options", index);
		PutIcon(entry, option->Type, option->ID, option->Num);
		Put(entry, "Name", PropModule::GetPropName(option->Type, option->ID));
		auto press = entry->Add<ListenClickEventType>();
		press->LongClickOBJEvent.Add([this, option](NodeRef) {
			IsLongClick = true;
			PropInfoPanel::Show(option->Type, option->ID, option->Num);
		});
		// A long press also ends in a tap. The flag stays up until the next press begins, so that
		// tap shows the item without picking it.
		press->ClickDownEvent.Add([this] { IsLongClick = false; });
		// Tapping the present pick takes it back: with pick 2, option 2 stores -1 and option 3
		// stores 3. `next` is fixed now, as `index` moves on.
		Tap(entry, "", [this, slot, next = index == pick ? -1 : index] {
			if (IsLongClick) return;
			NewLimitStoreData::OfGame().SetChooseIndex(slot, next);
			Init();
			InitPropChooseUI(slot);
		});
		index++;
	}
	Mark("PropChooseUI/Options", pick);
}

void NewLimitDrawPanel::OnClickDraw() {
	if (IsDrawing) return Toast(OneAtATime);
	NewLimitStoreData::Draw([](int slot) {
		if (!Me) return;
		// A refusal, slot -1, repaints the tokens as well but starts no light.
		Me->Init();
		if (slot >= 0 && slot < Slots) Me->Run(Me->WaitDraw(slot));
	});
}

/// The light runs for two seconds, goes on until it is two slots short, and takes these slowly.
Task NewLimitDrawPanel::WaitDraw(int target) {
	constexpr double Running = 2, FirstWait = 0.01, Slower = 0.001, LastButOne = 0.3, Last = 0.5;
	auto step = [this] {
		At(Format("Pool/{0}/Click", LightIndex))->Show(false);
		LightIndex = (LightIndex + 1) % Slots;
		At(Format("Pool/{0}/Click", LightIndex))->Show(true);
	};
	IsDrawing = true;
	// Held from before the waits, so a wheel that changes meanwhile cannot alter what the hint
	// names.
	auto prize = NewLimitStoreData::OfGame().GetSlotProp(target);
	double end = Clock::Real() + Running;
	// For target 5 the loop ends with the light on 3, and the two slow steps take it to 4 and 5;
	// for target 1 it ends on 7, as (7 + 2) % 8 = 1. Once the two seconds are over, at most seven
	// more steps are needed. The light starts where the last draw left it.
	for (double wait = FirstWait; Clock::Real() < end || (LightIndex + 2) % Slots != target; wait += Slower) {
		co_await RealSeconds(wait);
		step();
	}
	for (double wait : {LastButOne, Last}) {
		co_await RealSeconds(wait);
		step();
	}
	IsDrawing = false;
	co_await RealSeconds(Last);
	if (prize) DropModule::ShowHint(prize->Type, prize->ID, prize->Num);
}
