/*
 * Runs an offer of help from Init to its end. Init looks up the table row for the kind of help,
 * and InitAccess rebuilds the list of ways from that row, so nothing can be chosen before Init.
 * Diamonds, an advert and a share, once they succeed, all come back through Close, which shuts the
 * panel or sets it up again while a wait remains. Going without help ends in OnClose, which tells
 * the listeners of Aids::declined.
 */
#include "game/shop/adverts/AdFunctionPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/currency/DiamondCount.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/offers/NoviceBenefitPushPanel.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/HeroInfo.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/aid_continue_def.h"

#include <algorithm>

COMPONENT_NAME(AdFunctionPanel)
SCREEN(AdFunctionPanel, .taps = Screen::Guided)

using enum AdvertisementType;

enum { AllForToday = 1110, ByDiamonds = 2826, ByAdvert, ByShare, WaitIsOver = 6400 };

static constexpr const char *Entries = "Scroll View/Viewport/Content";

void AdFunctionPanel::Created() {
	// Runs before InitAccess first reads the uses left, and again when the date changes while the
	// panel is open.
	AidUses::BeginDay();
	OnClick("Ret", [this] { Leave(); });
	// The flag is raised by this panel's own purchase further down. It is cleared before Close, so
	// one payment counts once even if the panel stays open for another help.
	ServicesDataMethod::diamondsPaid->Add(*this, [this](DiamondBuyType, int) {
		if (std::exchange(isPaid, false)) Close();
	});
	UpdateChains::dateChanged->Add(*this, AidUses::BeginDay);
	Uncovered::screens->Add(*this, [this] { InitAccess(); }); // a pack was bought, which may be the last
}

static std::string Describe(const CSV::aid_continue_def &aid) {
	std::string text = DescFormat::GetDesc(aid.desc());
	if (AdvertisementType(aid.id()) != 恢复损失最大生命值) return text;
	int lost = PlayerData::GetHero()->DeadInfo.DeleteHp;
	// The text takes two numbers: the life lost, and how much of it comes back, which is never
	// more than was lost nor below 0. With an aid of 30, a loss of 50 gives 50 and 30, a loss of
	// 20 gives 20 and 20.
	return Format(text, lost, std::max(std::min(aid.aidvalue(), lost), 0));
}

void AdFunctionPanel::Init(AdvertisementType type, std::function<void()> callback,
                           std::function<void()> closeCallback) {
	advertisementType = type;
	// Fixed at the moment of the offer, so IsLate turns true only if the wait ends afterwards. A
	// help whose wait was over from the start is never late.
	isHurry = !Aids::HasEnded(type);
	EndCallBack = std::move(callback);
	CloseCallBack = std::move(closeCallback);
	// Null when the table has no such row: the text stays empty and InitAccess offers no ways.
	aid = CSV::aid_continue_def::Get(int(type));
	SetText("Desc", aid ? Describe(*aid) : "");
	InitAccess();
}

// Has to follow Init, which writes the same text; so does the Init inside Close, after which the
// row's own words are back.
void AdFunctionPanel::Say(int text) { SetText("Desc", Format(Word(text), aid ? aid->aidvalue() : 0)); }

bool AdFunctionPanel::IsLate() const { return isHurry && Aids::HasEnded(advertisementType); }

bool AdFunctionPanel::LeaveIfLate(AdvertisementType help) {
	if (help != advertisementType || !IsLate()) return false;
	Toast(WaitIsOver);
	Leave();
	return true;
}

/// Nobody should pay for two hours when the last minute has begun, and the offer covers the clock.
void AdFunctionPanel::Frame() {
	if (IsLate()) {
		SetText("Desc", Word(WaitIsOver));
		// These names must match the ones InitAccess gives its entries. A way that is not on offer
		// has no entry, hence the check.
		for (const char *way : {"diamond", "AD", "Share"})
			if (NodeRef entry = At(Entries)->Child(way)) ShowAsReady(entry->At("Go"), false);
	}
	std::string left = Aids::TimeLeft(advertisementType);
	SetText("Left", left.empty() ? "" : Word(Words::TimeLeft) + left);
}

// The ways

void AdFunctionPanel::InitAccess() {
	constexpr int DiamondPicture = 1800;
	SetText("Diamond/Num", DiamondCount::Text());
	DeleteNoUsePanel::DeleteChild(At(Entries), "");
	if (!aid) return;
	AddPack();
	AddWay(AccessType::Diamond, "diamond", LoadSprite::GetDiamonds(DiamondPicture),
	       Format("{0} ({1})", Word(ByDiamonds), DiamondCount::Price(aid->diamondnum())),
	       &AdFunctionPanel::OnClickDiamondNum);
	AddWay(AccessType::Ad, "AD", LoadSprite::GetCommen("AdBtn"), Word(ByAdvert), &AdFunctionPanel::OnClickAd);
	AddWay(AccessType::Share, "Share", LoadSprite::GetCommen("WXShare"), Word(ByShare),
	       &AdFunctionPanel::OnClickShareBtn);
	FitFrame();
}

/// As high as the ways on offer need.
void AdFunctionPanel::FitFrame() {
	constexpr float AroundThem = 188, Each = 88;
	NodeRef frame = At("Scroll View")->Parent();
	// Entries that InitAccess has just deleted can still be among the children, so the dying ones
	// are left out. Three ways give 188 + 3 * 88 = 452.
	auto ways = std::ranges::count_if(At(Entries)->Children(), [](const NodeRef &way) { return !way->Dying(); });
	frame->SetSize({frame->Size().x, AroundThem + Each * float(ways)});
}

NodeRef AdFunctionPanel::AddEntry(std::string name, const Sprite *icon, std::string desc, std::function<void()> go) {
	NodeRef entry = PanelUtil::CloneObj(At("Scroll View/Item"), At(Entries));
	entry->name = std::move(name);
	entry->Find<Image>("Icon")->sprite = icon;
	entry->Find<Text>("Desc")->text = std::move(desc);
	entry->Find<Button>("Go")->click.Add([go = std::move(go)] { go(); });
	return entry;
}

void AdFunctionPanel::AddWay(AccessType way, std::string name, const Sprite *icon, std::string desc,
                             void (AdFunctionPanel::*go)()) {
	// A limit of 0 leaves the way out. Above 0 the entry shows what is left, such as 2/5; below 0
	// it shows no count.
	int most = AidUses::GetMaxTimes(*aid, way);
	if (most == 0) return;
	NodeRef entry = AddEntry(std::move(name), icon, std::move(desc), [this, go] {
		// Asked again at the click, since the wait may have ended since the list was built; the
		// player then leaves with a message and uses nothing up.
		if (!LeaveIfLate(advertisementType)) (this->*go)();
	});
	int left = AidUses::GetHaveTimes(*aid, way);
	if (most > 0) entry->Find<Text>("Times")->text = Format("{0}/{1}", left, most);
	// Only 0 means used up; a negative number counts as available, here and in IsLeft.
	ShowAsReady(entry->At("Go"), left != 0);
}

void AdFunctionPanel::AddPack() {
	// A recommend_id of 0 means that the row has no pack, and the lookup may find none either.
	auto pack = aid->recommend_id() ? GameInfoData::Me->noviceBenefit->AddADPushShop(aid->recommend_id()) : nullptr;
	if (!pack) return;
	// Comes before the stock is read, so a pack that is sold out after the reset is not listed.
	pack->ResetShopData();
	if (pack->Inventory() <= 0) return;
	AddEntry(AsText(pack->ShopID), ShopModule::GetShopIcon(pack->ShopType, pack->ShopID),
	         ShopModule::GetShopName(pack->ShopType, pack->ShopID), [pack] {
		         if (auto offer = Open<NoviceBenefitPushPanel>()) offer->Init(pack, {});
	         });
}

bool AdFunctionPanel::IsLeft(AccessType way) const {
	bool isLeft = AidUses::GetHaveTimes(*aid, way) != 0;
	if (!isLeft) Toast(AllForToday);
	return isLeft;
}

/// Nobody is sent for diamonds that this cannot take today. Who fetches some finds the offer as he left it, for going
/// there declines nothing; only a shop that lies below it has to come out.
void AdFunctionPanel::OnClickDiamondNum() {
	if (!IsLeft(AccessType::Diamond)) return;
	if (BackpackModule::GetPropNum(Items::Diamond) < aid->diamondnum()) {
		if (!DiamondCount::Refuse()) return;
		if (LoadPanel::PanelIsActive("ShopPanel")) OnClose();
		return ShopPanel::OpenTopUp();
	}
	// Captures values rather than the panel, so it can still be asked after the panel has closed.
	auto isOver = [type = advertisementType, isHurry = isHurry] { return isHurry && Aids::HasEnded(type); };
	ListenMouseClick::LetButtonRest(); // it may stay open, and help once more
	Open<LoadingPanel>();
	ServicesDataMethod::deleteDiamondsBuyGoods(
	    0, 0, 1, "diamonds", aid->diamondnum(), AdvertisementModule::NameOf(advertisementType), advertisementType,
	    [self = Ref(this)] {
		    if (self) self->isPaid = true;
	    },
	    isOver);
}

void AdFunctionPanel::OnClickAd() {
	if (IsLeft(AccessType::Ad)) AdvertisementHintPanel::Ask(advertisementType);
}

void AdFunctionPanel::OnClickShareBtn() {
	if (!IsLeft(AccessType::Share)) return;
	// Ask does this for adverts; a share does not pass through there, so the type is noted here.
	AdvertisementModule::Info().Type = advertisementType;
	ShareMoudel::Share(ShareMoudel::HelpRow, ShareTarget::Moments, advertisementType);
}

void AdFunctionPanel::ShareFinishCallBack(AdvertisementType shared) {
	if (shared != advertisementType) return;
	ShareMoudel::ADShareFinish();
	Close();
}

// Ending

void AdFunctionPanel::Close() {
	// Game time runs again from here, even if the panel stays open for another round.
	pause.End();
	if (!Aids::IsStillWaiting(advertisementType)) LoadPanel::ClosePanel(node);
	// Type and action are kept in locals because Init below replaces the members, and the rest
	// must not depend on them.
	AdvertisementType type = advertisementType;
	auto helped = EndCallBack;
	// Still open means that some of the wait is left. Init renews the counts and judges the wait
	// afresh. It gets no closeCallback: a help was given, so leaving now is no longer leaving
	// without any.
	if (!node->Dying()) Init(type, helped);
	if (helped) helped();
	// Sent for diamonds and shares as well as adverts, since all three end here.
	TalkingDataMoudle::GameMonitorByKeyValuePair("应急广告播放", "类型", AdvertisementModule::NameOf(type));
}

void AdFunctionPanel::Leave() {
	// Taken out first, so it runs at most once, and before the panel closes.
	if (auto left = std::exchange(CloseCallBack, {})) left();
	OnClose();
}

// Close bypasses this and shuts the panel directly, so a help that was given is not announced as
// declined.
void AdFunctionPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	(*Aids::declined)(advertisementType);
}
