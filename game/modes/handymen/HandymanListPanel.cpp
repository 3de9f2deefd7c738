/*
 * Lists the player's helpers on the left and the chosen one with his gear and abilities on the
 * right. The mode given to Init decides who is listed, which texts are used and which buttons
 * appear; ClickHandyID is the choice that both halves and the buttons share. InitLeft has to run
 * before InitRight and SetBtn, since it picks the first helper if nobody is chosen yet. From there
 * the player either looks after the helper or, with Place, gives him to an errand, a box of the
 * Lost Land or a research project.
 */
#include "game/modes/handymen/HandymanListPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandymanEquipInfoPanel.h"
#include "game/modes/handymen/errands/HandymanDelegateRewaedPanel.h"
#include "game/modes/handymen/roster/GearCell.h"
#include "game/modes/handymen/roster/HandymanEquipPanel.h"
#include "game/modes/handymen/roster/HandymanStudyPanel.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/partner_def.h"
#include "tables/partner_equipment_def.h"

COMPONENT_NAME(HandymanListPanel)
SCREEN(HandymanListPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

namespace {

enum : int { AllRound = 1520, NoGear = 1555, Assigned = 1556, NotGoodEnough = 1686, InUse = 345 };
constexpr int Offered = 10010; ///< he joins for a pack
constexpr int Slots = 8;

/// That of the Lost Land for which somebody is chosen.
int Box() { return PlayerData::Me->ThisLostLandInfo->NowClickGridID; }

} // namespace

void HandymanListPanel::Created() {
	ClosesOn("Ret");
	OnClick("Buttons/Shop", [] {
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::帮工商店);
	});
	OnClick("Buttons/OneKey", [this] { OnClickOneKeyEquip(); });
	OnClick("Buttons/AllEquip", [this] {
		if (auto gear = Open<HandymanEquipPanel>())
			gear->Init(HandyManModule::GetHandymanByID(ClickHandyID), 0, HandymanEquipInfoPanel::Preview);
	});
	OnClick("Buttons/Study", [this] {
		if (auto training = Open<HandymanStudyPanel>()) training->Init(HandyManModule::GetHandymanByID(ClickHandyID));
	});
	OnClick("Buttons/Place", [this] { OnClickPlace(); });
	for (int slot = 0; slot < Slots; slot++)
		OnClick(Format("Right/EquipList/{0}", slot), [this, slot] { OnClickSlot(slot); });
	Uncovered::screens->Add(*this, [this] { InitRight(); });     // the shop sells gear
	// A new helper changes the list, the choice and, if nobody was chosen before, the buttons, so
	// all three are built anew in this order.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { // somebody may have been hired
		InitLeft();
		InitRight();
		SetBtn();
	});
}

// Can be called again on an open panel: the earlier choice stays, but `chosen` is replaced, even
// by an empty one.
void HandymanListPanel::Init(int IntoType, int place, std::function<void(int)> chosen) {
	FunctionType = IntoType;
	PlaceSceneID = place;
	onChosen = std::move(chosen);
	SetText("Title", Word(FunctionType == Scientists ? 2085 : FunctionType == Research ? 2029 : 1528));
	SetText("Left/Title_1", Word(IsOfScience() ? 2032 : 1510));
	SetText("Right/Title_2", Word(HandyManModule::NameOfAll(IsOfScience())));
	SetText("Right/Title_3", Word(IsOfScience() ? 2031 : 1512));
	SetText("Right/Title_4", Word(IsOfScience() ? 2510 : 2509));
	InitLeft();
	InitRight();
	SetBtn();
	if (FunctionType == Scientists) TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "进入科学家界面", "*");
}

// Who is listed

bool HandymanListPanel::IsListed(const Handyman &handyman) const {
	// Scientists and workers never mix: Research and Scientists list the former, the other modes
	// the latter.
	if (!(IsOfScience() ? HandyManModule::IsScientist(handyman.ID) : HandyManModule::IsWorker(handyman.ID)))
		return false;
	if (FunctionType == Workers || FunctionType == Scientists || HandyManModule::IsFree(handyman)) return true;
	// A scientist already at research may take on a further project, but not the same one twice.
	// If his OtherUserPara2 holds projects 1 and 2, he is listed for project 3 but not for 2.
	return FunctionType == Research && handyman.OtherUserType == AtResearch &&
	       !Util::ArrayContain(handyman.OtherUserPara2, PlaceSceneID);
}

void HandymanListPanel::InitLeft() {
	Empty("Left/List");
	for (auto &[id, handyman] : Roster())
		if (IsListed(*handyman)) AddItem(handyman->ID);
	// Taken before the helper for hire is added, so that he does not count as one of the player's
	// own.
	bool isNobody = At("Left/List/Viewport/Content")->Children().empty();
	// He is offered for errands only, and only if there is a store to buy the pack in, his row
	// exists and he has not joined yet.
	bool isOffered = FunctionType == Errand && ShopModule::HasStore() && CSV::partner_def::Find(Offered) &&
	                 !HandyManModule::GetHandymanByID(Offered);
	if (isOffered) AddItem(Offered);
	At("Left")->Show(!isNobody || isOffered);
	// Beside somebody for hire, too, he reads how he comes by one of his own.
	SetText("Left/Why", isNobody && isOffered ? Word(WhyNobody()) : "");
	// The same reason is shown in one of two places: beside the offer if there is one, else in
	// place of the whole left half.
	SetText("NullLeft", isNobody && !isOffered ? Word(WhyNobody()) : "");
	// The rows are new, so the mark has to be set again.
	Mark("Left/List", ClickHandyID);
}

/// A text.
int HandymanListPanel::WhyNobody() const {
	enum : int { AreOut = 1524, NoScientist = 2083, AreAllHere = 13120, IsOneBack = 13541, NoneYet = 14580 };
	// For a project, having scientists but none to list means they are all at work on it or
	// otherwise taken; in the other mode an empty list means there are none.
	if (IsOfScience())
		return FunctionType == Research && HandyManModule::GetHandymanNum(1) > 0 ? AreAllHere : NoScientist;
	if (HandyManModule::HandyManIsHaveFree()) return IsOneBack; // with finds that nobody has taken
	return HandyManModule::GetHandymanNum(0) > 0 ? AreOut : NoneYet;
}

// The id needs a row in partner_def, since it is used unchecked. For the helper on offer InitLeft
// has made sure of that.
void HandymanListPanel::AddItem(int id) {
	auto &row = *CSV::partner_def::Find(id);
	// Only the first entry is chosen by itself; when the list is rebuilt, an earlier choice stays.
	if (!ClickHandyID) ClickHandyID = id;
	NodeRef item = AddEntry("Left/List", id);
	Put(item, "Icon", LoadSprite::GetHandymanIcon(row.res_id()));
	Put(item, "Name", DescFormat::GetDesc(row.name()));
	Put(item, "Desc", DescFormat::GetDesc(row.job()));
	// Lit for somebody who is not in the roster, that is, the one on offer.
	item->At("Light")->Show(!HandyManModule::GetHandymanByID(id));
	item->Find<Button>("")->click.Set([this, id] { Choose(id); });
}

void HandymanListPanel::Choose(int id) {
	// The choice is stored within this call, before InitRight reads it.
	Mark("Left/List", ClickHandyID = id);
	InitRight();
}

// The chosen one

void HandymanListPanel::InitRight() {
	auto *row = CSV::partner_def::Find(ClickHandyID);
	At("Right")->Show(row);
	// The request to choose somebody appears only beside a visible list; otherwise NullLeft
	// already tells why it is empty.
	SetText("NullRight", row || !At("Left")->Shown() ? "" : Word(IsOfScience() ? 2084 : 1525));
	if (!row) return;
	auto handyman = HandyManModule::GetHandymanByID(ClickHandyID);
	Find<Image>("Right/Picture")->sprite = LoadSprite::GetHandymanPic(row->res_id());
	SetText("Right/Name", DescFormat::GetDesc(row->name()));
	SetText("Right/Center/Text", DescFormat::GetDesc(row->desc()));
	ShowGear();
	// Somebody who has not joined has no record of his own, so his values come from the table by
	// his id.
	ShowAbilities(At("Right/Attrib"), IsOfScience() ? HandymanAbilities::FirstScience : 1, [&](int id) {
		return AsText(handyman ? HandyManModule::GetHandyManAttrib(*handyman, id)
		                       : HandyManModule::GetHandyManTabAttrib(ClickHandyID, id));
	});
	SetText("Right/Attrib/6",
	        Word(AllRound) + AsText(handyman ? HandyManModule::GetHandyManComprehensiveQuality(*handyman)
	                                         : HandyManModule::GetHandyManComprehensiveQuality(ClickHandyID)));
	// Place stays ready for him, since tapping it leads to the pack. The rest would need a record.
	if (!handyman) return ShowAsReady(At("Buttons/Place"), true); // he is offered then
	ShowAsReady(At("Buttons/OneKey"), !HandyManModule::SparePieces(*handyman).empty());
	ShowAsReady(At("Buttons/Place"), FunctionType != LostLandBox || HandyManModule::IsGoodEnough(*handyman, Box()));
}

void HandymanListPanel::ShowGear() {
	auto handyman = HandyManModule::GetHandymanByID(ClickHandyID);
	for (int slot = 0; slot < Slots; slot++) {
		// Without a record every slot is shown with 0, which also clears the gear of whoever was
		// chosen before.
		int worn = handyman ? handyman->EquipList[slot] : 0;
		auto *piece = CSV::partner_equipment_def::Find(worn);
		Find<GearCell>(Format("Right/EquipList/{0}", slot))
		    ->Show(worn, "", piece && HandyManModule::EquipIsCanSynthesizes(piece->upgrade_id(), worn));
	}
}

void HandymanListPanel::SetBtn() {
	// Visibility hangs on the mode and on whether anybody is chosen, not on whom. As ClickHandyID
	// never goes back to 0, Choose need not call this.
	bool isLookedAfter = FunctionType == Workers || FunctionType == Scientists, isAny = ClickHandyID;
	At("Buttons/Shop")->Show(FunctionType == Workers);
	At("Buttons/OneKey")->Show(FunctionType == Workers && isAny);
	At("Buttons/AllEquip")->Show(isLookedAfter && isAny);
	At("Buttons/Study")->Show(FunctionType == Scientists && isAny);
	At("Buttons/Place")->Show(!isLookedAfter && isAny);
}

void HandymanListPanel::OnClickSlot(int slot) {
	auto handyman = HandyManModule::GetHandymanByID(ClickHandyID);
	if (!handyman) return;
	// A slot with a known piece opens its description, an empty one the list to choose from. The
	// tags read helper, slot, piece: helper 12 with piece 40 in slot 3 gives "12_3_40", which
	// HandymanEquipInfoPanel takes apart again.
	if (int worn = handyman->EquipList[slot]; CSV::partner_equipment_def::Find(worn)) {
		if (auto piece = Open<HandymanEquipInfoPanel>())
			piece->Init(HandymanEquipInfoPanel::Worn, handyman, slot, Format("{0}_{1}_{2}", ClickHandyID, slot, worn),
			            worn);
	} else if (auto gear = Open<HandymanEquipPanel>()) {
		gear->Init(handyman, slot, HandymanEquipInfoPanel::Choice);
	}
}

void HandymanListPanel::OnClickOneKeyEquip() {
	auto handyman = HandyManModule::GetHandymanByID(ClickHandyID);
	if (!handyman) return;
	Toast(HandyManModule::PutOnBest(*handyman) ? InUse : NoGear);
	InitRight();
}

// Choosing him

void HandymanListPanel::OnClickPlace() {
	auto handyman = HandyManModule::GetHandymanByID(ClickHandyID);
	if (!handyman) return OfferFirst();
	if (FunctionType == LostLandBox) {
		// When he is turned down the panel stays open, so that another can be chosen.
		if (!HandyManModule::PlaceOnLostLand(*handyman, Box())) return Toast(NotGoodEnough);
		Toast(Assigned);
	} else if (FunctionType == Research) {
		// Without a callback nothing is assigned, so no message claims it.
		if (onChosen) onChosen(ClickHandyID), Toast(Assigned);
	} else if (auto errand = Open<HandymanDelegateRewaedPanel>()) {
		errand->Init(HandymanDelegateRewaedPanel::Departure, handyman, PlaceSceneID);
	}
	LoadPanel::ClosePanel(node);
}

/// Whoever is not here yet comes with a pack.
void HandymanListPanel::OfferFirst() {
	constexpr int HisPack = 22;
	// The callback may come after the panel has closed, hence the weak hold on it. Init is called
	// without `chosen`, which loses nothing: only errands offer somebody for hire, and they do not
	// use it.
	NoviceBenefit::PushMultipleGift(std::vector{HisPack}, [self = Ref(this)] {
		if (self) self->Init(self->FunctionType, self->PlaceSceneID);
	});
}
