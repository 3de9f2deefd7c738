/*
 * Runs the fetching and installing of tables as one task that reports through downState. The
 * download's callback sets the state, and the task then looks at it to decide whether to unpack.
 * Unpacking runs in the background on a copy of the list, which replaces the member only after
 * success.
 */
#include "game/net/updates/DataTabUpdate.h"

#include "engine/net/Traffic.h"
#include "game/app/BuildSettings.h"
#include "game/app/MainApp.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/updates/HttpTest.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/GameFilePath.h"

void DataTabUpdate::StartDownLoad() {
	if (task.Running()) return;
	downState = DownState::正在下载;
	task = NetServices::GameHttpService::Instance->Run(Down());
}

Task DataTabUpdate::Down() {
	std::string archive = FileSaveData::Me->GSystem.LoginCallBack.tabNeed;
	std::string url = Format("{0}{1}/{2}/{3}.rec", BuildSettings::Get("TableAddress"), MainApp::Me->GetPlatformType(),
	                         MainApp::Version, archive);
	// A name such as "a-07300002" gives two parts, and the second becomes the version of the
	// tables. A name without a dash ends as a failed download, so fields[1] below can be relied
	// on.
	std::vector<std::string> fields = Split(archive, "-");
	co_await HttpTest::HttpDownload(
	    url, GameFilePath::GetZipFloderPath() + "/TabData.rec", HttpTest::Tables,
	    [&](bool isDone) { downState = isDone && fields.size() > 1 ? DownState::下载完成 : DownState::下载失败; });
	if (downState == DownState::下载失败) co_return;

	downState = DownState::解压中;
	auto install = [names = fileNameList, version = fields[1]]() mutable {
		return HttpTest::UnZipTab(names, version) ? std::optional(names) : std::nullopt;
	};
	auto installed = co_await Traffic::Expect(Background(install));
	if (installed) fileNameList = *installed;
	downState = installed ? DownState::结束 : DownState::下载失败;
}
