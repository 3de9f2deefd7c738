/*
 * Lists the scenes to which helpers can be sent and follows those who are out. InitSceneList
 * builds one entry for each scene, named by its id; ShowHelper fills in the part that changes, and
 * Frame calls it again while time runs. A click leads on by the state of the scene: choose a
 * helper, look at the prospects, or collect the harvest.
 */
#include "game/modes/handymen/errands/HandymanDelegatePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/modes/handymen/errands/GetHandymanHelpPanel.h"
#include "game/modes/handymen/errands/HandymanDelegateRewaedPanel.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/mall/SmallShopPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/IntoView.h"
#include "game/world/WorldRecords.h"
#include "tables/instance_def.h"
#include "tables/partner_def.h"

COMPONENT_NAME(HandymanDelegatePanel)
SCREEN(HandymanDelegatePanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

void HandymanDelegatePanel::Created() {
	ClosesOn("Ret");
	OnClick("Shop", [] {
		if (auto shop = Open<SmallShopPanel>()) shop->Init(SmallShopType::帮工商店);
	});
	InitSceneList();
}

/// Whoever is back comes first into view.
void HandymanDelegatePanel::FirstFrame() {
	BringFirstIntoView(At("List/Viewport/Content"), [](Node &item) { return item.At("Reward")->Shown(); });
}

/// Those that the player has passed in the first two chapters.
void HandymanDelegatePanel::InitSceneList() {
	enum : int { Nowhere = 2246 };
	constexpr int LastChapter = 2;
	Empty("List");
	for (const auto &scene : CSV::instance_def::ms_table) {
		// Ending here relies on the table being ordered by chapter. Rows with a chapter below 1
		// are merely skipped, as they may stand between the others.
		if (scene.chapter() > LastChapter) break;
		if (scene.chapter() < 1 || !WorldRecords::IsPassed(scene.id())) continue;
		int id = scene.id();
		NodeRef item = AddEntry("List", id);
		Put(item, "Map", LoadSprite::GetSmallMap(scene.instance_resource()));
		Put(item, "Name", DescFormat::GetDesc(scene.instance_name()));
		Put(item, "Desc", Word(Words::MayYield) + DescFormat::GetDesc(scene.drop_desc()));
		ShowHelper(item, id);
		item->Find<Button>("")->click.Set([this, id] { OnClickItem(id); });
		item->Find<Button>("Icon")->click.Set([this, id] { OnClickItem(id); });
		item->Find<Button>("SpeedUp")->click.Set([id] { OnClickSpeedUpBtn(id); });
		item->Find<Button>("Reward")->click.Set([this, id] { OnClickItem(id); });
	}
	// The hint shows only if no scene was added; otherwise its text is cleared.
	SetText("Null", At("List/Viewport/Content")->Children().empty() ? Word(Nowhere) : "");
}

// A scene is in one of three states. With nobody there, it shows the picture for choosing and
// neither button; with time left, the countdown and the speed-up; with none left, the reward. A
// helper without a table row gets the "Null_0" picture.
void HandymanDelegatePanel::ShowHelper(const NodeRef &item, int scene) {
	enum : int { Left = 1569 };
	auto handyman = HandyManModule::GetHandyman(scene);
	auto *row = handyman ? CSV::partner_def::Find(handyman->ID) : nullptr;
	double time = handyman ? HandyManModule::GetExploreNeedTime(*handyman) : 0;
	item->Find<Image>("Icon")->sprite =
	    row ? LoadSprite::GetHandymanIcon(row->res_id()) : LoadSprite::GetCommen(handyman ? "Null_0" : "Choose");
	item->At("SpeedUp")->Show(time > 0);
	item->At("Reward")->Show(handyman && time <= 0);
	Put(item, "Time", time > 0 ? Word(Left) + "\n" + TimeFormat::GetTimeFormat_2(int64_t(time), "时分秒", ":") : "");
}

// Only entries that count down are refreshed. When the time runs out, ShowHelper hides the
// speed-up and shows the reward, so the entry drops out of this loop by itself. The scene is read
// back from the entry's name.
void HandymanDelegatePanel::Frame() {
	for (const NodeRef &item : At("List/Viewport/Content")->Children())
		if (item->At("SpeedUp")->Shown()) ShowHelper(item, ToInt(item->name));
}

void HandymanDelegatePanel::OnClickItem(int scene) {
	auto handyman = HandyManModule::GetHandyman(scene);
	if (!handyman) return OnClickChooseBtn(scene);
	// The same panel serves both cases: the harvest once the time is up, the prospects until then.
	bool isBack = HandyManModule::GetExploreNeedTime(*handyman) <= 0;
	if (auto panel = Open<HandymanDelegateRewaedPanel>())
		panel->Init(isBack ? HandymanDelegateRewaedPanel::Harvest : HandymanDelegateRewaedPanel::Prospects, handyman,
		            scene);
}

void HandymanDelegatePanel::OnClickSpeedUpBtn(int scene) {
	auto handyman = HandyManModule::GetHandyman(scene);
	if (!handyman) return;
	// Init is told only the kind of advert, not the helper, so his id is put into both records
	// before the panel opens.
	PlayerData::Me->ThisAdvertisementInfo->HandymanID = PlayerData::Me->ThisFileShopInfo->HandymanID = handyman->ID;
	if (auto ways = Open<AdFunctionPanel>()) ways->Init(AdvertisementType::帮工加速);
}

void HandymanDelegatePanel::OnClickChooseBtn(int scene) {
	enum : int { AllAreOut = 1524 };
	constexpr int Offered = 10010; // as long as he is not here, the list offers him
	// With nobody free the list is still opened while helper 10010 is missing. Once he is here,
	// the player is told that all are out if every worker has been won, and otherwise is shown
	// where to find more.
	if (!HandyManModule::HandyManIsHaveFree() && HandyManModule::GetHandymanByID(Offered))
		return HandyManModule::AreAllWorkersHere() ? Toast(AllAreOut) : void(Open<GetHandymanHelpPanel>());
	if (auto list = Open<HandymanListPanel>()) list->Init(HandymanListPanel::Errand, scene);
}
