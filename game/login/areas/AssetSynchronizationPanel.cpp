/*
 * Reports the lasting purchases recorded on this device to the game service and shows the progress
 * and the result. Report runs on the first frame, collects the counts with AssetDic, and leaves
 * the next step to the result box: once it is confirmed, the login either goes on or starts again.
 */
#include "game/login/areas/AssetSynchronizationPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/host/Stores.h"
#include "game/login/Asking.h"
#include "game/login/LoginWays.h"
#include "game/login/WaitBoxes.h"
#include "game/login/payment/ProductID.h"
#include "game/net/requests/Requests.h"
#include "game/save/FileSaveData.h"
#include "game/shop/Goods.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(AssetSynchronizationPanel)

using namespace NetServices;

namespace {
enum { Reporting = 1212, Reported = 1214, Failed = 1240 };
}

Json AssetSynchronizationPanel::AssetDic() {
	Json assets = Json::Object();
	for (const auto &bought : FileSaveData::Me->GProperty.shopInfoList)
		if (bought->ShopType == ShopType::Function || bought->ShopType == ShopType::VIP)
			assets.Set(ProductID{bought->ShopType, bought->ShopID}.Text(), bought->Num);
	return assets;
}

Task AssetSynchronizationPanel::Report() {
	auto progress = Find<ProgressBox>("ProgressUI");
	progress->Begin(Word(Reporting));
	const LoginCallBack &login = FileSaveData::Me->GSystem.LoginCallBack;
	Json assets = AssetDic(), answer;
	// With no diamonds and no lasting goods no request is sent, and this counts as done; 5
	// diamonds alone still send an empty list.
	bool hasNothing = FileSaveData::Me->GProperty.Diamond < 1 && assets.Size() == 0;
	if (!hasNothing) co_await Requests::oldGoodsReport(login.openID, login.access_token, assets, Asking::Into(answer));
	progress->End();

	bool isDone = hasNothing || CodeOf(answer) == Codes::Done;
	// An answer without a numeric code, such as none at all, shows the text of Failed in place of
	// the code.
	std::string reason = Word(Words::ErrorCode) + (ReadInt(CodeOf(answer)) ? CodeOf(answer) : Word(Failed));
	Find<ResultBox>("FinishUI")
	    ->Tell(Word(isDone ? Reported : Failed), isDone ? "" : reason, Words::Confirm,
	           [this, isDone] { OnClickFinish(isDone); });
}

void AssetSynchronizationPanel::OnClickFinish(bool isDone) {
	if (isDone) {
		LoginWays::PastSynchronization();
	} else {
		LoginWays::Forget();
		Stores::HasOwnAccounts() ? LoadPanel::AddPanel("LoginPanel") : LoginWays::Begin();
	}
	LoadPanel::ClosePanel(node);
}
