/*
 * Lets the player look at, put on and take off the hero's skins and head frames, both through one
 * set of nodes. isFrames decides which table is listed, which saved id Worn refers to and which
 * lists IsOwned searches, so Open sets it before anything else. A new choice or a change of what
 * is worn ends in InitSHAPE, which builds the list anew and then the details beside it.
 * PlayerInfoPanel opens the page for two of its tabs and calls UpdateLock while one of them is
 * shown.
 */
#include "game/items/sheet/LooksPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/items/PropType.h"
#include "game/items/sheet/PlayerHandPanel.h"
#include "game/net/requests/HttpRequest.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/delivery/RightOffer.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/offers/recharge/AccumulatedRechargePanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/HeroInfo.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/role_def.h"
#include "tables/system_mall_role_headframe_def.h"
#include "tables/system_mall_role_skin_def.h"

using RoleSkin = CSV::system_mall_role_skin_def;
using HeadFrame = CSV::system_mall_role_headframe_def;

static constexpr int ForRegularsAlone = 4; ///< the jump_type of a frame

// Gives a reference into the save data, so OnClickUse changes what is worn by assigning to it. An
// id of 0 means that nothing is worn.
int &LooksPage::Worn() const {
	SkinInfo &skins = *PlayerData::Me->THisSkinInfo;
	return isFrames ? skins.HeroHeadFrameID : skins.HeroSkinID;
}

// What belongs to the account and what belongs to the present game are kept in separate lists, and
// being in either one is enough.
bool LooksPage::IsOwned(int id) const {
	const auto &account = FileSaveData::Me->GProperty;
	const auto &game = *PlayerData::Me->ThisFileShopInfo;
	return Util::ArrayContain(isFrames ? account.HeadframeList : account.SkinList, id) ||
	       Util::ArrayContain(isFrames ? game.HeadframeList : game.SkinList, id);
}

void LooksPage::Created() {
	OnClick("Content/BG/2/Right/Use", &LooksPage::OnClickUse);
	OnClick("Content/BG/2/Right/GoToShop", &LooksPage::OnClickGoToShop);
	Uncovered::screens->Add(*this, [this] { // he may have bought one, or exchanged something for it
		if (At("Content/BG/2")->Shown()) InitSHAPE();
	});
}

void LooksPage::Open(bool showFrames) {
	isFrames = showFrames;
	// With 0 the first item that InitSHAPE adds becomes the choice. An id kept from the other kind
	// would be looked up in the wrong table.
	ClickPropID = 0;
	InitSHAPE();
	// The scroll position is set here and not in InitSHAPE, which also runs after each tap and
	// would then move the list under the player's finger.
	Find<Scroll>("Content/BG/2/Left/Scroll View")->SetPosition({0, 1});
}

void LooksPage::InitSHAPE() {
	// The old items have to go before new ones are cloned, or the list would grow with each
	// refill. The right side comes last, since the first item may only now have become the choice.
	DeleteNoUsePanel::DeleteChild(At("Content/BG/2/Left/Scroll View/Viewport/Content"), "");
	if (isFrames)
		for (const HeadFrame &frame : HeadFrame::ms_table) InitSHAPEItem(frame.id(), frame.name());
	else
		for (const RoleSkin &skin : RoleSkin::ms_table) InitSHAPEItem(skin.id(), skin.name());
	InitSHAPERight();
}

static const Sprite *Picture(bool isFrames, int id) {
	return LoadSprite::GetMaterialSprite(isFrames ? PropType::HeadFrame : PropType::RoleSkin, id, -1);
}

void LooksPage::InitSHAPEItem(int PropID, std::string_view name) {
	// This stands before the background is picked, so that the first item is drawn as chosen right
	// away.
	if (ClickPropID == 0) ClickPropID = PropID;
	NodeRef item =
	    PanelUtil::CloneObj(At("Content/BG/2/Left/Item"), At("Content/BG/2/Left/Scroll View/Viewport/Content"));
	// UpdateLock reads the id back from this name.
	item->name = AsText(PropID);
	item->Find<Image>("")->sprite = LoadSprite::GetCommen(PropID == ClickPropID ? "ShopClick_2" : "ShopClick_1");
	item->Find<Text>("Num")->text = PropID == Worn() ? Word(479) : "";
	bool hasAllFrames = isFrames && PurchaseDropModule::GetExpendsBuyNum(5, 1504) >= 1;
	item->At("Lock")->Show(!IsOwned(PropID) && !hasAllFrames);
	item->Find<Image>("Image")->sprite = Picture(isFrames, PropID);
	item->Find<Text>("Title")->text = DescFormat::GetDesc(name);
	item->Find<Button>("")->click.Add([this, PropID] { OnClickItem(PropID); });
}

void LooksPage::InitSHAPERight() {
	SetText("Content/BG/2/Hint", Word(2481));
	NodeRef right = At("Content/BG/2/Right");
	// Only the table of the present kind is searched, so at most one of the two is set. Both are
	// null when the id is not in it, for example 0 with an empty table, and then the hint replaces
	// the right side.
	auto *skin = isFrames ? nullptr : RoleSkin::ms_table.Find(ClickPropID);
	auto *frame = isFrames ? HeadFrame::ms_table.Find(ClickPropID) : nullptr;
	right->Show(skin || frame);
	At("Content/BG/2/Hint")->Show(!skin && !frame);
	int hero = PlayerData::GetHero()->ID;
	auto *role = CSV::role_def::Find(hero);
	if ((!skin && !frame) || !role) return;
	enum { WorksOnceOwned = 2481, InTheShop = 612, ForRegulars = 13140 };
	// What he wears counts as wearable even when it is not owned, so that it can still be taken
	// off; OnClickUse tests in the same order.
	bool isWearable = IsOwned(ClickPropID) || ClickPropID == Worn();
	int whereFrom = frame && frame->jump_type() == ForRegularsAlone ? ForRegulars : InTheShop;
	const std::pair<const char *, std::string> texts[] = {
	    {"Title", DescFormat::GetDesc(skin ? skin->name() : frame->name())},
	    {"Name", Word(451) + DescFormat::GetDesc(role->role_name())},
	    {"Sex", Word(Words::Sex) + Word(Words::Colon) + Word(role->sex_id() + 83)},
	    {"Info/1", Word(Words::About)},
	    {"Info/2", DescFormat::GetDesc(skin ? skin->desc() : frame->desc())},
	    {"Info/3", Word(Words::Effect)},
	    {"Info/4", DescFormat::GetDesc(skin ? skin->function_desc() : frame->function_desc())},
	    {"Use/Text", Word(ClickPropID == Worn() ? 461 : Words::Use)},
	    {"GoToShop/Text", Word(Words::ToTheShop)},
	    {"Text", Word(isWearable ? int(WorksOnceOwned) : whereFrom)},
	};
	for (auto &[place, text] : texts) right->Find<Text>(place)->text = text;
	// The two buttons get opposite values, so Use stands out for what can be worn and the way to
	// the shop for the rest.
	ShowAsMain(right->At("Use"), isWearable);
	ShowAsReady(right->At("Use"), isWearable);
	ShowAsMain(right->At("GoToShop"), !isWearable);
	right->At("Icon")->Show(skin);
	right->At("ImageEffects")->Show(frame);
	if (skin) {
		// The picture depends on both the skin and the hero who wears it: skin 3 on hero 12 is
		// asked for as "3-12".
		right->Find<Image>("Icon")->sprite = LoadSprite::GetRoleSkin(AsText(ClickPropID) + "-" + AsText(hero));
		return;
	}
	NodeRef effects = right->At("ImageEffects");
	// The frame is tried on the hero's own head, square in 1 and 3 and round in 2 and 4; the frame
	// itself is put on 3 and 4.
	for (const char *head : {"1", "3"}) effects->Find<Image>(head)->sprite = LoadSprite::GetRoleHeadSquare(hero);
	for (const char *head : {"2", "4"}) effects->Find<Image>(head)->sprite = LoadSprite::GetRoleHeadRound(hero);
	for (const char *framed : {"3/Image", "4/Image"}) effects->Find<Image>(framed)->sprite = Picture(true, ClickPropID);
}

void LooksPage::OnClickItem(int id) {
	ClickPropID = id;
	InitSHAPE();
}

void LooksPage::OnClickUse() {
	int &worn = Worn();
	bool isOwned = IsOwned(ClickPropID);
	// Each kind has three texts in a row, the first for something that is not owned. Putting on a
	// frame tells 477, and taking off a skin tells 475.
	int told = isFrames ? 476 : 473; // then one for putting on, one for taking off
	if (worn == ClickPropID) {
		worn = 0;
		told += 2;
	} else if (isOwned) {
		worn = ClickPropID;
		told += 1;
	}
	Toast(told);
	// These two panels show the frame as well and do not look for changes here, so they are told
	// if they exist. A skin does not concern them.
	if (isFrames && LoadPanel::PanelIsActive("MainPanel") && MainPanel::Me) MainPanel::Me->SetHeroHeadFrame();
	if (isFrames && PlayerHandPanel::Me) PlayerHandPanel::Me->SetHeadFrame();
	InitSHAPE();
}

void LooksPage::OnClickGoToShop() {
	auto open = [](int page, int kind) {
		if (auto panel = ::Open<ShopPanel>()) panel->Init(page, kind, 0);
	};
	if (!isFrames) return ShopPanel::OpenAt(ShopPanel::Looks, 1, PropType::RoleSkin, ClickPropID);
	auto *frame = HeadFrame::ms_table.Find(ClickPropID);
	// The table says where a frame comes from: 1 leads to its place among the looks, 2 and 3 to
	// other pages of the shop, 5 to the card page, and 4 to the recharge panel below. Other
	// values, and the 0 of a frame that is not in the table, do nothing.
	int way = frame ? frame->jump_type() : 0;
	if (way == 1) ShopPanel::OpenAt(ShopPanel::Looks, 2, PropType::HeadFrame, ClickPropID);
	if (way == 2) open(1, 4);
	if (way == 3) open(1, 1);
	if (way == 5) RightOffer::OpenCardPage();
	if (way != ForRegularsAlone) return;
	// An empty WhyUnknown means that the answer is known, so he is told that it is not open yet;
	// otherwise TellOffline speaks.
	if (!AccumulatedRechargePanel::IsShow()) // only the service knows of it
		return NetServices::HttpRequest::WhyUnknown().empty() ? Toast(Words::NotOpenYet)
		                                                      : NetServices::HttpRequest::TellOffline();
	::Open<AccumulatedRechargePanel>();
	// This page lies on the panel that closes here, so nothing of it is used afterwards.
	LoadPanel::ClosePanel("PlayerInfoPanel");
}

// Takes the locks off in place instead of calling InitSHAPE, so it can run every few frames
// without building the list again. It does not put a lock back on.
void LooksPage::UpdateLock() {
	for (const NodeRef &item : At("Content/BG/2/Left/Scroll View/Viewport/Content")->Children())
		if (IsOwned(ToInt(item->name))) item->At("Lock")->Show(false);
}
