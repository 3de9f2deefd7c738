/*
 * Lists the places for boxes and lets the player claim a box, unlock a place or, after a death
 * without a free place, choose the box that gives way. The same rows serve both modes: isReplace
 * decides which buttons they show. Init builds them anew from the saved state after a claim or a
 * purchase, so the rows keep no state of their own. Questions and payments answer later, when the
 * panel may be closed, so their callbacks hold a Ref and test it before they touch the panel.
 */
#include "game/fight/death/InheritancePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/death/Inheritance.h"
#include "game/fight/death/InheritanceShowPanel.h"
#include "game/items/PropModule.h"
#include "game/items/currency/CurrencyMananger.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

#include <algorithm>

namespace Dead {

COMPONENT_NAME(InheritancePanel)

static constexpr int ClaimPrice = 20, UnlockPrice = 200; // diamonds

static void Ask(std::string question, std::function<void()> then) {
	// If the dialog does not open, the action is dropped and nothing is paid or replaced.
	if (auto panel = Open<SmallHintPanel>())
		panel->Init_2(Word(Words::Note), std::move(question), Word(Words::Confirm), Word(Words::Cancel),
		              std::move(then), Align::MiddleCenter, true);
}

void InheritancePanel::Created() {
	Singleton_Simple::Created();
	OnClick("Content/Ret", &InheritancePanel::OnClose);
	OnClick("Content/Help", [] {
		if (auto panel = Open<LongHintPanel>()) panel->Init(Word(Words::Note), Word(3692));
	});
	Init();
}

void InheritancePanel::SetReplace(bool isReplace, std::function<void(int index)> ReplaceCallback, int diamonds) {
	this->isReplace = isReplace;
	diamondsToCome = diamonds;
	this->ReplaceCallback = std::move(ReplaceCallback);
	constexpr int NoRoomLeft = 15800;
	if (isReplace) SetText("Content/Title", Word(NoRoomLeft));
	// The rows from Created were built for claiming, so they are built again now that the mode is
	// known.
	Init();
}

// The places

void InheritancePanel::Init() {
	const Inheritance &state = *GameInfoData::Me->Inheritance;
	NodeRef list = At("Content/Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(list, "");
	// Boxes may outnumber the maximum when several heroes left some. With 5 places and 7 boxes
	// there are 7 rows, so that none is out of reach.
	const int places = std::max(state.MaxInheritanceCount, int(state.inheritanceDatas.size()));
	for (int i = 0; i < places; i++) {
		NodeRef place = PanelUtil::CloneObj(At("Content/Scroll View/Viewport/Place"), list);
		place->name = AsText(i + 1);
		// A place counts as full only if it is open, so exactly one of the three views is shown.
		bool isOpen = i < state.UnlockInheritanceCount, isFull = isOpen && i < int(state.inheritanceDatas.size());
		place->At("Content")->Show(isFull);
		place->At("Null")->Show(isOpen && !isFull);
		place->At("Lock")->Show(!isOpen);
		place->Find<Text>("Null")->text = Word(1336);
		if (isFull)
			ShowBox(place->At("Content"), i);
		else if (!isOpen)
			ShowLock(place->At("Lock"));
	}
}

void InheritancePanel::ShowBox(const NodeRef &place, int index) {
	// The buttons hold the box itself and not its index, because claiming another box moves the
	// later ones forward.
	auto box = GameInfoData::Me->Inheritance->inheritanceDatas[index];
	ShowItems(place->At("Scroll View/Viewport"), *box);
	place->Find<Text>("Arrow/Text")->text = Word(3689);
	place->Find<Button>("Arrow")->click.Add([box] {
		if (auto panel = Open<InheritanceShowPanel>()) panel->Init(*box);
	});

	place->At("Replace")->Show(isReplace);
	place->Find<Text>("Replace/Text")->text = Word(3642);
	place->Find<Button>("Replace")->click.Add([this, index] { OnClickReplace(index); });

	place->At("Button")->Show(!isReplace);
	struct {
		const char *button;
		int caption;
		std::string priceText;
		CurrencyTypeEnum currency;
		int price;
		float factor;
	} const ways[] = {{"Button/AD", 3636, Word(1097), CurrencyTypeEnum::ad, 1, 0.5f},
	                  {"Button/Diamond", 3635, AsText(ClaimPrice), CurrencyTypeEnum::diamond, ClaimPrice, 1}};
	for (auto &way : ways) {
		NodeRef button = place->At(way.button);
		button->Find<Text>("Text")->text = Word(way.caption);
		button->Find<Text>("Price/Num")->text = way.priceText;
		button->Get<Button>()->click.Add([this, box, way] {
			constexpr int RestIsLost = 13500;
			// Paying for the whole box needs no warning. Half of it does, since the rest is lost
			// with the claim. Comparing for equality is sound here, as both 1 and 0.5 are exact in
			// a float.
			if (way.factor == 1) return Claim(box, way.currency, way.price, way.factor);
			Ask(Word(RestIsLost), [self = Ref(this), box, way] {
				if (self) self->Claim(box, way.currency, way.price, way.factor);
			});
		});
	}
}

/// The first ones; all of them have a screen of their own.
void InheritancePanel::ShowItems(const NodeRef &view, const InheritanceData &data) {
	constexpr size_t Most = 11;
	for (size_t i = 0; i < std::min(Most, data.InheritancePropInfos.size()); i++) {
		const PropInfo &prop = *data.InheritancePropInfos[i];
		NodeRef item = PanelUtil::CloneObj(view->At("Item"), view->At("Content"));
		item->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(prop.Type, prop.ID, -1);
		item->Find<Text>("Num")->text = AsText(prop.Num);
		// The values are copied, because the box and its items may be gone by the time of the
		// click.
		item->Get<Button>()->click.Add(
		    [type = prop.Type, id = prop.ID, num = prop.Num] { PropModule::ShowPropInfo(type, id, num); });
	}
}

void InheritancePanel::ShowLock(const NodeRef &lock) {
	lock->Find<Text>("Name")->text = Word(1621);
	// Given as a function and not as a finished text, so that the colour can be worked out again
	// when the number of diamonds has changed.
	Uncovered::Keep(lock->Find<Text>("Num"), [] {
		std::string price = AsText(UnlockPrice);
		return FileSaveData::Me->GProperty.Diamond < UnlockPrice ? InRed(price) : price;
	});
	lock->Find<Button>("Click")->click.Add([this] { OnClickLock(); });
}

// What the player does with them

void InheritancePanel::OnClickReplace(int index) {
	Ask(Word(3643), [self = Ref(this), index] {
		if (self) self->Choose(index);
	});
}

void InheritancePanel::Choose(int index) {
	// Copied first, because closing may destroy the panel and the member with it. The callback
	// runs after that, when it is free to open this panel again.
	auto callback = ReplaceCallback;
	OnClose();
	if (callback) callback(index);
}

void InheritancePanel::Claim(const std::shared_ptr<InheritanceData> &box, CurrencyTypeEnum currency, int price,
                             float factor) {
	auto claim = [self = Ref(this), box, factor](bool isPaid) {
		if (!isPaid) return;
		// The player has paid, so he gets the items even if the panel was closed in the meantime.
		// Only the redrawing depends on it.
		GameInfoData::Me->Inheritance->GetInheritance(box, factor);
		if (self) self->Init();
	};
	// An advert whose answer came late may have opened it while the diamonds were on their way.
	auto isOpened = [box] { return !std::ranges::count(GameInfoData::Me->Inheritance->inheritanceDatas, box); };
	CurrencyMananger::DeleteCurrency(currency, 0, price, claim, isOpened);
}

void InheritancePanel::OnClickLock() {
	enum { NothingIsLeft = 20701, TooFewForDraught = 21130 }; // texts
	int diamonds = FileSaveData::Me->GProperty.Diamond;
	std::string price = AsText(UnlockPrice) + CurrencyMananger::GetCurrencyUnitDesc(CurrencyTypeEnum::diamond, 0);
	bool isUnharmed = FileSaveData::Me->GProperty.functionAccess.NondestructiveResurrection;
	std::string question = Format(Word(3632), price, Word(3634)) + (isUnharmed ? "\n" + Word(NothingIsLeft) : "");
	// Warns when the diamonds cover the place but not the revival after it. With 50 to come that
	// is a balance from 200 to 249. With none to come the range is empty and no warning appears.
	if (diamonds >= UnlockPrice && diamonds < UnlockPrice + diamondsToCome)
		question += "\n" + Format(Word(TooFewForDraught), diamondsToCome);
	Ask(std::move(question), [self = Ref(this)] {
		CurrencyMananger::DeleteCurrency(CurrencyTypeEnum::diamond, 0, UnlockPrice, [self](bool isPaid) {
			if (!isPaid) return;
			// The number before the increase is the index of the new place: with 2 open, the
			// bought one has index 2. When replacing, this settles the choice at once, and
			// ComeBack then finds the free place by itself.
			int bought = GameInfoData::Me->Inheritance->UnlockInheritanceCount++;
			if (self) self->isReplace ? self->Choose(bought) : self->Init();
		});
	});
}

void InheritancePanel::OnClose() {
	LoadPanel::ClosePanel("LoadingPanel");
	LoadPanel::ClosePanel(node);
}

} // namespace Dead
