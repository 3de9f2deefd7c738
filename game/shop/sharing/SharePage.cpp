/*
 * Shows one page and wires its buttons to ShareMoudel, as the base of the album and the popup.
 * Both choose the page through ShowPage, and Frame then keeps the reward buttons in step with what
 * is still due.
 */
#include "game/shop/sharing/SharePage.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/shop/sharing/ShareRewardShowPanel.h"
#include "tables/game_share.h"

static void Preview(const Records<PropInfo> &items) {
	if (auto preview = Open<ShareRewardShowPanel>()) preview->Init(items);
}

void SharePage::Created() {
	OnClick("Down/FirstShare", [this] { Preview(ShareMoudel::FirstReward(*page)); });
	OnClick("Down/WeekShare", [] { Preview(ShareMoudel::WeekReward()); });
	OnClick("Down/WX", [this] { ShareMoudel::Share(page->id(), ShareTarget::Chat); });
	OnClick("Down/Friend", [this] { ShareMoudel::Share(page->id(), ShareTarget::Moments); });
	// Hides the lower part until a page is chosen. The buttons in it use the page without a test,
	// so they must not be reachable earlier.
	ShowPage(nullptr);
}

void SharePage::ShowPage(const CSV::game_share *next) {
	page = next;
	At("Down")->Show(page != nullptr);
	const Sprite *picture = page ? LoadSprite::GetShareSmallImage(page->res()) : nullptr;
	At("ShareImage")->Show(picture != nullptr);
	Find<Image>("ShareImage")->sprite = picture;
}

// Asked anew in each frame, so a reward's button disappears once a share has been paid, without
// any message from ShareMoudel.
void SharePage::Frame() {
	if (!page) return;
	bool isFirst = ShareMoudel::IsFirstShareDue(page->id()), isWeekly = ShareMoudel::IsWeekShareDue();
	At("Down/FirstShare")->Show(isFirst);
	At("Down/WeekShare")->Show(isWeekly);
	At("Down/T2")->Show(isFirst || isWeekly); // that sharing is rewarded
}
