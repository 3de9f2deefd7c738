/*
 * Downloads the tables, waits for an end state, and then either offers another try or goes on into
 * the game. A success is saved and recorded and its tables are reloaded before the game is
 * entered.
 */
#include "game/login/areas/UpdateTabPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/config/CSVManager.h"
#include "game/login/LoginWays.h"
#include "game/login/WaitBoxes.h"
#include "game/net/updates/HotUpdateVerify.h"
#include "game/net/updates/HttpTest.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(UpdateTabPanel)

namespace {
enum { NoConnection = 2573, CheckConnection = 2575, DownloadFailed = 5029 };
}

Task UpdateTabPanel::Download() {
	auto progress = Find<ProgressBox>("ProgressUI");
	progress->Begin(Word(Words::OneMoment));
	dataTabUpdate.StartDownLoad();
	// A reference, so that the wait below sees the state change.
	const DownState &state = dataTabUpdate.downState;
	co_await Until([&] { return state == DownState::下载失败 || state == DownState::结束; });
	progress->End();
	if (state == DownState::下载失败) {
		int why = HttpTest::WhyFailed(CheckConnection);
		// WhyFailed gives CheckConnection back for a connection problem; the title follows from
		// that.
		co_return Find<ResultBox>("FinishUI")
		    ->Tell(Word(why == CheckConnection ? NoConnection : DownloadFailed), Word(why), Words::OK,
		           [this] { Run(Download()); });
	}

	FileSaveData::SaveFile();
	// The part after the first dash: "a-7" gives "7". Without a dash at(1) throws.
	std::string version = Split(FileSaveData::Me->GSystem.LoginCallBack.tabNeed, "-").at(1);
	HotUpdateVerify::AddTabVerifyRecord(version, dataTabUpdate.fileNameList);
	for (const std::string &table : dataTabUpdate.fileNameList) CSVManager::ReLoad(table);
	LoginWays::IntoGame();
	LoadPanel::ClosePanel(node);
}
