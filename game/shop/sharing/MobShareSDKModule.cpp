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

/// Nobody can know whether a picture was really sent, so a cancelled share pays too.
static void OnShareResultHandler(Result result, std::string reason) {
	if (result == Result::Fail) {
		Log::Warning("fail! error msg = {0}", reason);
		return Toast(CouldNotShare);
	}
	Log::Info(result == Result::Cancel ? "cancel !" : "share successfully");
	const ShareMassage &share = *GameInfoData::Me->shareMassage;
	if (share.type == AdvertisementType::无)
		ShareMoudel::GetShareDrop();
	else if (AdFunctionPanel::Me)
		AdFunctionPanel::Me->ShareFinishCallBack();
	if (result == Result::Success) TalkingDataMoudle::GameEventMonitor("微信分享成功:" + AsText(share.ShareID));
}

std::string MobShareSDKModule::SetContent(int name) { return SharingModule::FileOf(AsText(name)); }

void MobShareSDKModule::ToShare(ShareTarget, int name) {
	PracticeSharePanel::Share(SetContent(name), OnShareResultHandler);
}
