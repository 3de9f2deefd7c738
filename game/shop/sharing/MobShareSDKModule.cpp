/*
 * Passes the picture of a page to PracticeSharePanel and settles the share when its answer
 * arrives. ToShare copies the share in progress out of the ShareMassage record; the handler puts
 * the copy back before it pays, because the paying methods read the page and the help from that
 * record. A page without a help is paid by ShareMoudel, a help goes to the advert panel if that is
 * open.
 */
#include "game/shop/sharing/MobShareSDKModule.h"

#include "game/app/Log.h"
#include "game/host/sharing/PracticeSharePanel.h"
#include "game/save/GameInfoData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/sharing/ShareMassage.h"
#include "game/shop/sharing/SharingModule.h"
#include "game/ui/Toast.h"

using Result = PracticeSharePanel::Result;

static constexpr int CouldNotShare = 10700; // a text

namespace {

/// What was shared, for its answer can come when the player has shared something else.
struct SharedPage {
	int page;
	AdvertisementType help;
	int attribute;
};

} // namespace

/// Nobody can know whether a picture was really sent, so a cancelled share pays too.
static void OnShareResultHandler(const SharedPage &shared, Result result, const std::string &reason) {
	// The one result that pays nothing; the record stays untouched.
	if (result == Result::Fail) {
		Log::Warning("fail! error msg = {0}", reason);
		return Toast(CouldNotShare);
	}
	Log::Info(result == Result::Cancel ? "cancel !" : "share successfully");
	ShareMassage &share = *GameInfoData::Me->shareMassage;
	share.ShareID = shared.page;
	share.type = shared.help;
	share.ParaID = shared.attribute;
	if (shared.help == AdvertisementType::无)
		ShareMoudel::GetShareDrop();
	else if (AdFunctionPanel::Me)
		AdFunctionPanel::Me->ShareFinishCallBack(shared.help);
	// Cancelled shares are paid like the others but are not reported as successes.
	if (result == Result::Success) TalkingDataMoudle::GameEventMonitor("微信分享成功:" + AsText(shared.page));
}

std::string MobShareSDKModule::SetContent(int name) { return SharingModule::FileOf(AsText(name)); }

// The target makes no difference here. The picture's file has to exist by now, which
// ShareMoudel::Share sees to before it calls this.
void MobShareSDKModule::ToShare(ShareTarget, int name) {
	const ShareMassage &share = *GameInfoData::Me->shareMassage;
	PracticeSharePanel::Share(SetContent(name), [shared = SharedPage{share.ShareID, share.type, share.ParaID}](
	                                                Result result, const std::string &reason) {
		OnShareResultHandler(shared, result, reason);
	});
}
