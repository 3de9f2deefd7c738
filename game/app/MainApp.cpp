#include "game/app/MainApp.h"

#include "engine/App.h"
#include "engine/base/DateTime.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/draw/Video.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Node.h"
#include "engine/ui/Input.h"
#include "engine/ui/Layouts.h"
#include "game/app/Log.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/SetFont.h"
#include "game/app/text/SetLanguage.h"
#include "game/app/text/TimeFormat.h"
#include "game/config/CSVManager.h"
#include "game/login/DataExceptionPanel.h"
#include "game/login/QuitPanel.h"
#include "game/login/channels/Channels.h"
#include "game/login/title/StatementPanel.h"
#include "game/net/SensitiveWords.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/UserService.h"
#include "game/net/socket/GameServerService.h"
#include "game/net/updates/HotUpdateVerify.h"
#include "game/net/updates/Notice.h"
#include "game/net/updates/Restoring.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/FileEncryption.h"
#include "game/save/files/GameFilePath.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdManager.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/WayOut.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/entry/OfflineCatchUp.h"
#include "game/world/weather/WeatherSprite.h"
#include "service/Service.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <exception>

Global<Ref<MainApp>> MainApp::Me;

namespace {

std::string PlatformName(LoginPlatformType type) {
	static constexpr const char *Names[] = {"IOS", "HUAWEI", "VIVO",   "OPPO", "MI",
	                                        "YYB", "TAPTAP", "TARVIK", "3839", "HONOR"};
	int index = int(type) - int(LoginPlatformType::IOS);
	return index >= 0 && index < int(std::size(Names)) ? Names[index] : AsText(int(type));
}

/// These stores' builds share their saves.
bool SharesSaves(const std::string &platform) {
	return platform == "TAPTAP" || platform == "3839" || platform == "TARVIK";
}

/// The last thing that happens when an error finds nobody who deals with it.
[[noreturn]] void LogAndAbort() {
	std::string message = "unknown error";
	try {
		if (auto error = std::current_exception()) std::rethrow_exception(error);
	} catch (const std::exception &error) {
		message = error.what();
	} catch (...) {
	}
	message = "Sender : Keldmoor  MyHandler caught : " + message;
	std::puts(message.c_str());
	Log::Error("{0}", message);
	std::abort();
}

} // namespace

void MainApp::Created() {
	Me = this;
	App::SetFrameRate(60);
	std::set_terminate(LogAndAbort);
	App::Paused().Add([self = Ref(this)](bool) {
		if (self) self->Pause();
	});
	App::Quitting().Add([self = Ref(this)] {
		if (self) self->Quit();
	});
}

void MainApp::Removed() {
	TalkingDataMoudle::Pause();
	SlotSave::End();
}

// Starting

std::optional<std::string> MainApp::PlatformID(std::string_view channel) {
	constexpr std::string_view OwnIDs[] = {"110", "360", "BAIDU", "UCSA", PlatformName_Harmony};
	for (int id = int(LoginPlatformType::IOS); id <= int(LoginPlatformType::HONOR); id++)
		if (PlatformName(LoginPlatformType(id)) == channel) return AsText(id);
	return std::ranges::count(OwnIDs, channel) ? std::optional(std::string(channel)) : std::nullopt;
}

void MainApp::SetPlatform(std::string_view PlatformID) {
	platformType = LoginPlatformType(ToInt(PlatformID));
	NowPlatform = ReadInt(PlatformID) ? PlatformName(platformType) : std::string(PlatformID);
	InitData();
}

void MainApp::InitData() {
	FileEncryption::CheckKeys();
	AddSDKComponent();
	LoadWWW();
	SetLanguage::Begin();
	bool isDamaged = false;
	try {
		ReadSaves();
		if (!FileSaveData::Owner().empty()) Service::ExpectAPlayer();
		HotUpdateVerify::VerifyAssets();
		Notice::ReadNotice();
		CSVManager::LoadAll("tab");
		ReconcilePlatform();
		SetLanguage::GrantWish();
	} catch (const std::exception &error) {
		Log::Error("{0}", std::string("游戏启动异常：") + error.what());
		Log::Error("{0}", ReadableName(typeid(error)) + ": " + error.what());
		isDamaged = true;
		CSVManager::LoadAll("tab"); // the player is told in words
	}
	Layouts::Forget(); // the theme was read for the first layers, before the language was known
	if (SetFont::Me) SetFont::Me->SetNowFont();
	node->Add<WeatherSprite>();
	node->Add<AdManager>();
	Open<StatementPanel>();
	NetServices::UserService::GetServer();
	// Nothing is written from here on, and the game can only be left: the files stay as they are for a rescue.
	if (isDamaged) DataException(1000001);
}

void MainApp::AddSDKComponent() {
	if (auto *type = FindChannel(NowPlatform)) node->Add(*type);
}

void MainApp::LoadWWW() {
	auto words = Files::Read(Paths::Packaged() + "/keywords");
	if (!words) {
		ReportError("the list of words to mask is missing: " + Paths::Packaged() + "/keywords");
		return;
	}
	SentiWords = Split(Replace(std::move(*words), "\n", "|"), "|");
	SensitiveWords::SetSentiWords(SentiWords);
}

void MainApp::ReadSaves() {
	if (!Restoring::Finish()) throw SaveError("a backup is only half restored");
	SlotSave::Resume();
	FileSaveData::loadFileSaveResult();
	FileSaveData::LoadOrFindSlots();
	FileSaveData::MendSlots();
}

/// The saves of one store's build are not another's.
void MainApp::ReconcilePlatform() {
	std::string &stored = FileSaveData::Me->Platform;
	if (stored.empty()) stored = NowPlatform;
	if (stored == NowPlatform || (SharesSaves(stored) && SharesSaves(NowPlatform))) return;
	stored = NowPlatform;
	FileSaveData::GetNullFile();
}

void MainApp::AddAdComponent() {
	if (!node->Get<AdManager>()) node->Add<AdManager>();
}

// Saving

void MainApp::SaveFile(bool isRecordOfflineTime) {
	if (!IsCanStart) return;
	HeroInfo &hero = *PlayerData::Me->hero;
	// Once the time away has been counted, a game that is killed was left at its last save.
	if (isRecordOfflineTime || hero.showOfflineTime)
		hero.lastOfflineTime = AsText(int64_t(TimeFormat::GetNowSecondsTime()) - OfflineCatchUp::slept->seconds);
	int slot = FileSaveData::Me->ReadSaveID;
	if (!FileSaveData::Me->IsUsed(slot)) return;
	isSaveAgain = SlotSave::Running();
	if (!isSaveAgain) SlotSave::Begin(slot);
}

/// The program may end at any moment, so the game must be on the disk now.
void MainApp::SaveAtOnce() {
	SlotSave::End();
	SaveFile(true);
	SlotSave::End();
}

void MainApp::DataException(int code, std::string_view desc) {
	Log::Error("data exception {0}: {1}", code, desc);
	if (Me) Me->IsCanStart = false;
	if (auto panel = Open<DataExceptionPanel>()) panel->Init(code, std::string(desc));
}

void MainApp::SetCheckFile() {
	if (isCheckedFile) return;
	isCheckFile = isCheckedFile = true;
}

// Running and ending

void MainApp::Pause() {
	if (TimeSchedule::Me) TimeSchedule::Me->SetIsGetServiceTime();
	SaveAtOnce();
}

void MainApp::Quit() {
	NetServices::GameServerService::CloseClient();
	SaveAtOnce();
	const FileSaveData &device = *FileSaveData::Me;
	if (IsCanStart && device.IsUsed(device.ReadSaveID) && !device.isSaveEnd) {
		// A toast would not be seen any more, and there is still time to make room.
		Video::Tell("Keldmoor",
		            DescFormat::GetDesc("无法保存游戏。请腾出存储空间，关闭这条消息后会再试一次。"
		                                "#無法保存遊戲。請騰出存儲空間，關閉這條消息後會再試一次。"
		                                "#The game could not be saved. Make room on the disk: it is tried once more "
		                                "when you close this message."));
		SaveAtOnce();
	}
	if (FileSaveData::Me->GSystem.LoginCallBack.isNeedAuth) NetServices::GameHttpService::reportLogout(2);
}

/// Whoever leaves a game open may go on with it on another device, also while no day passes behind a screen. So it is
/// sent once he rests, and as he comes back it looks whether he has: what he buys here then would be lost.
static void FollowPlayer() {
	static Global<double> lastTap;
	static Global<bool> isSent;
	constexpr double Rest = 30; // real seconds
	double now = Clock::Real(), idle = now - *lastTap;
	if (Input::Down()) {
		lastTap = now;
		isSent = false;
		if (idle > Rest) ServicesDataMethod::LookForNewerGames();
	} else if (idle > Rest && !std::exchange(*isSent, true)) {
		MainApp::Me->SaveFile(false);
		ServicesDataMethod::ZipFileToUp();
	}
}

void MainApp::Frame() {
	bool isSaving = SlotSave::Running(); // asked each frame, it tells of a failure at once
	if (isSaveAgain && !isSaving) SaveFile(false);
	if (isCheckFile) {
		isCheckFile = false;
		Run(FileSaveData::CheckFile());
	}
	if (Input::KeyDown(KeyCode::Back) && !WayOut::Take()) Back();
	if (IsCanStart) FollowPlayer();
}

void MainApp::Back() {
	if (!ExitThroughChannel(FileSaveData::Me->Platform)) Open<QuitPanel>();
}
