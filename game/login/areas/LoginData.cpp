#include "game/login/areas/LoginData.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/text/TimeFormat.h"
#include "game/login/accounts/AreaData.h"
#include "game/login/accounts/ResetNamePanel.h"
#include "game/login/areas/SelectAreaBase.h"
#include "game/login/news/ActivityAnnouncementPanel.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/Payload.h"
#include "game/net/requests/UserService.h"
#include "game/net/updates/Notice.h"
#include "game/net/updates/Restoring.h"
#include "game/net/updates/UploadNote.h"
#include "game/save/FileSaveData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/mall/limited/NewLimitStoreData.h"
#include "game/shop/offers/FirstChargeData.h"
#include "game/shop/offers/RecommendModule.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/entry/EntryUpdates.h"

#include <algorithm>

namespace {

UserInformation &User() { return System().userInformation; }

// Checking

bool IsWhole(const Json &value) { return ReadInt(value.AsText()).has_value(); }
bool IsTime(const Json &value) { return ReadInt64(value.AsText()).has_value(); }
bool IsFlag(const Json &value) { return value.Bool(true) == value.Bool(false); }
bool IsPlain(const Json &value) { return value.IsText() || value.IsNumber(); }
bool IsRecord(const Json &value) { return value.IsObject(); }
/// It becomes a part of the stamp of every save file.
bool IsUserID(const Json &value) {
	return IsPlain(value) && !value.AsText().empty() && value.AsText().find('_') == std::string::npos;
}
bool IsCounts(const Json &value) {
	Json counts = NetServices::Payload::Unquoted(value);
	return counts.IsObject() && std::ranges::all_of(counts.Members(), IsWhole, &Json::Member::second);
}

constexpr struct {
	const char *name;
	bool (*fits)(const Json &);
	bool isRequired = false;
} Members[] = {
    {"userID", IsUserID, true},
    {"diamonds", IsWhole, true},
    {"needReport", IsFlag, true},
    {"isAuth", IsFlag, true},
    {"lastLoginTime", IsPlain, true},
    {"openID", IsPlain, true},
    {"reportType", IsWhole, true},
    {"todayOnlineTime", IsPlain, true},
    {"age", IsWhole, true},
    {"realName", IsPlain, true},
    {"email", IsPlain, true},
    {"uname", IsPlain},
    {"preUnregTime", IsTime},
    {"lastRecTime", IsPlain},
    {"recordID", IsPlain},
    {"funcs_json", IsCounts},
    {"accumulateEndTime", IsTime},
    {"curTime", IsTime},
    {"appHttpServer", IsPlain},
    {"hasMail", IsFlag},
    {"savedDiamonds", IsWhole},
    {"videoActivity", IsFlag},
    {"openFirstCharge", IsFlag},
    {"monthCard", IsRecord},
    {"newLimitStore", IsRecord},
    {"resetNickName", IsRecord},
    {"currency", IsRecord},
    {"islandAssassin", IsRecord},
};

bool NamesItsAccount(LoginKind kind) { return kind == LoginKind::Channel || kind == LoginKind::OwnAccount; }

/// The name of a member that is missing or wrong; null when there is none.
const char *FaultIn(const Json &data, LoginKind kind) {
	for (const auto &[name, fits, isRequired] : Members)
		if (data[name].IsNull() ? isRequired : !fits(data[name])) return name;
	if (NamesItsAccount(kind) && data["uname"].IsNull()) return "uname";
	if (data.Has("accumulateRecharge_6") && data["accumulateEndTime"].IsNull()) return "accumulateEndTime";
	return nullptr;
}

// Whose games these are

/// What the last account's login has told, and this one's may leave out.
void ForgetLastLogin() {
	Login().email = User().OldEmail = "";
	Login().HasShopList = false;
	Login().ShopList = {};
	Login().reissueList.clear();
	System().accumulatedRecharge = FileSaveData().GSystem.accumulatedRecharge;
	System().accumulatedRechargeEndTime = 0;
	MailSystem::MailBoxSystem::globalHasSystemMail = false;
	MonthCardManager::Init_ServerData({});
	EntryUpdates::currency = Json();
	ResetNamePanel::forceResetNickname = false;
}

/// The player of a saved game; empty when it was begun before any login.
std::string OwnerOf(int slot) {
	std::string hero = AsText(FileSaveData::Me->FolderOf(slot)) + "/HeroFile.txt";
	return Split(FileSaveData::CheckFileIsField(hero, "userID").AsText(), "_").front();
}

/// Whose games are here. Where the device file was lost, only the games themselves can tell.
std::string LastPlayer() {
	std::string player = User().userID;
	for (int slot = 0; player.empty() && slot < int(FileSaveData::Me->FileList.size()); slot++)
		if (FileSaveData::Me->IsUsed(slot)) player = OwnerOf(slot);
	return player;
}

/// At once, and before the device names the new account: a kill must not leave it with another one's games. Games that
/// were begun before any login have no owner, and stay. Where there are none, his own may lie aside.
bool StartOverForAnother(const std::string &userID) {
	std::string last = LastPlayer();
	if (last == userID) return true;
	if (!last.empty()) {
		System().IsLookAgree = false;
		ForgetLastLogin();
		if (!FileSaveData::GetNullFile()) return false;
	}
	return SelectAreaBase::IsHaveFile() || Restoring::BringBack(userID);
}

/// Whether a game of this player was saved here after that backup.
bool HasNewerGame(const std::string &userID, const std::string &backup) {
	FileSaveData &device = *FileSaveData::Me;
	auto made = ReadInt64(backup); // milliseconds
	for (int slot = 0; made && slot < int(device.FileList.size()); slot++) {
		int folder = device.FolderOf(slot);
		std::string time;
		if (device.IsUsed(slot) && OwnerOf(slot) == userID && FileSaveData::IsComplete(folder, &time) &&
		    ReadInt64(time).value_or(0) > *made / 1000 + TimeSystem::ZoneAhead)
			return true;
	}
	return false;
}

/// A later backup always has a later time. So the service has lost the one that this device knows, and what it still
/// has is older than the games here.
bool IsBeforeKnownOne(const std::string &newest) {
	auto made = ReadInt64(newest), known = ReadInt64(User().LastRaceTime);
	return made && known && *made < *known;
}

void DecideDownload(const Json &data) {
	std::string userID = data["userID"].AsText(), newest = data["lastRecTime"].AsText(),
	            record = data["recordID"].AsText();
	bool isSameUser = userID == User().userID;
	// Where this device never heard the answer to its upload, the newest backup is its own, and older than its games.
	if (newest.empty() || (isSameUser && (UploadNote::IsFor(userID, data) || IsBeforeKnownOne(newest))) ||
	    (User().userID.empty() && HasNewerGame(userID, newest)))
		User().LastRaceTime = newest;
	// Also soon after another download: who plays on two devices in turn would lose what he did on the other one.
	Login().IsNeedDownFile = newest != User().LastRaceTime;
	Login().LastRecTime = newest;
	Login().FileID = record == "-1" ? "" : record;
}

// Taking over

void TakeAccount(const Json &data, LoginKind kind) {
	LoginCallBack &login = Login();
	UserInformation &user = User();
	if (NamesItsAccount(kind)) login.LoginID = data["uname"].AsText();
	if (kind != LoginKind::Verification)
		login.PassWorld = kind == LoginKind::OwnAccount ? AreaData::Instance->cachePassword : "";
	if (kind != LoginKind::Verification && kind != LoginKind::AppleID) LoginData::NoteDeletion(data["preUnregTime"]);

	user.userID = login.userID = data["userID"].AsText();
	FileSaveData::Me->GProperty.Diamond = login.diamonds = data["diamonds"].Int();
	login.savedDiamonds = data["savedDiamonds"].Int(-1);
	if (login.savedDiamonds >= 0) System().SaveDiamondNum = login.savedDiamonds;
	login.openID = data["openID"].AsText();
	login.needReport = data["needReport"].Bool();
	login.reportType = data["reportType"].Int();
	login.isNeedAuth = data["isAuth"].Bool();
	login.todayOnlineTime = data["todayOnlineTime"].AsText();
	login.taobaoIntoGame |= data.Has("taobao");
	user.LastLoginTime = login.LastLoginTime = data["lastLoginTime"].AsText();
	for (std::string *email : {&login.email, &user.OldEmail})
		if (email->empty()) *email = data["email"].AsText();
	user.OldLoginID = login.LoginID;
	user.OldPassWorld = login.PassWorld;
	user.age = data["age"].Int();
	user.IsAuth = user.age > 0;
	user.name = data["realName"].AsText();
}

void TakePurchases(const Json &data) {
	if (Json owned = NetServices::Payload::Unquoted(data["funcs_json"]); owned.IsObject()) {
		Login().HasShopList = true;
		Login().ShopList = {};
		for (const auto &[product, count] : owned.Members()) Login().ShopList[product] = count.Int();
		if (owned.Size() > 0) System().BuyShopTimes = int(owned.Size());
	}
	if (!data.Has("accumulateRecharge_6")) return;
	System().accumulatedRecharge = ToInt(data["accumulateRecharge_6"].AsText(), System().accumulatedRecharge);
	int64_t end = data["accumulateEndTime"].Int64();
	System().accumulatedRechargeEndTime = end < 1 ? 0 : end / 1000 + TimeSystem::ZoneAhead;
}

/// A record that cannot be read leaves its target as it was.
template<class Record> bool TakeRecord(const Json &value, Record &target) try {
	Json members = NetServices::Payload::Unquoted(value);
	if (!members.IsObject()) return false;
	Record read;
	ReadSaved(read, members);
	target = std::move(read);
	return true;
} catch (const SaveError &) {
	return false;
}

void TakeReissues(const Json &list) {
	Records<reissueMsg> reissues;
	for (const Json &one : list.Elements())
		if (!TakeRecord(one, *reissues.emplace_back(std::make_shared<reissueMsg>()))) return;
	std::erase_if(reissues, [](auto &one) { return std::ranges::count(System().receivedCompensations, one->id) > 0; });
	if (list.IsArray()) Login().reissueList = std::move(reissues);
}

void TakeOffers(const Json &data) {
	auto report = [](const char *event) { TalkingDataMoudle::GameMonitorByKeyValuePair(event, "获取推送", "*"); };
	if (recommendMsg &random = Login().recommend;
	    TakeRecord(data["recommend"], random) && !random.recommendPack.empty()) {
		RecommendModule::RecallBought(random);
		random.state =
		    std::ranges::all_of(random.recommendPack, [](auto &pack) { return pack->state != 0; }) ? "1" : "0";
		report("推送_随机推送");
	}
	if (TakeRecord(data["fixedRecommend"], Login().fixedRecommend)) report("推送_固定推送");
	if (auto &atLogin = Login().loginRecommendMsg; TakeRecord(data["loginRecommend"], atLogin)) {
		std::erase_if(atLogin.recommendPack, [](auto &pack) { return pack->state != 0; }); // was bought
		report("推送_限定推送");
	}

	if (data["monthCard"].IsObject()) MonthCardManager::Init_ServerData(data["monthCard"]);
	NewLimitStoreData::LoggedIn(data);
	FirstChargeData::isShow = data["openFirstCharge"].Bool(*FirstChargeData::isShow);
}

void TakeUpdates(const Json &data) {
	std::string tables = data["tabNeed"].AsText();
	Login().tabNeed = data["tabNeed"].IsText() && tables.find('-') != tables.npos ? tables : "";
	if (VersionInfo newer; TakeRecord(data["versionInfo"], newer))
		Login().versionInfo = std::make_shared<VersionInfo>(newer);
	if (Json notice = NetServices::Payload::Unquoted(data["notice"]); IsWhole(notice["id"]) && notice["info"].IsText())
		Notice::SaveNotice(notice["id"].Int(), notice["info"].AsText());
	NetServices::GameHttpService::ResetGameHttpUrl(data["appHttpServer"].AsText());
}

void TakeNews(const Json &data) {
	MailSystem::MailBoxSystem::globalHasSystemMail =
	    data["hasMail"].Bool(*MailSystem::MailBoxSystem::globalHasSystemMail);
	ActivityAnnouncementPanel::videoActivity = data["videoActivity"].Bool(*ActivityAnnouncementPanel::videoActivity);
	if (data["currency"].IsObject()) EntryUpdates::currency = data["currency"];
	if (!data["resetNickName"].IsObject()) return;
	ResetNamePanel::Nickname = data["resetNickName"]["nickName"].AsText();
	ResetNamePanel::forceResetNickname = true;
}

} // namespace

bool LoginData::AnalysisLoginData(const Json &data, LoginKind kind) {
	if (const char *fault = FaultIn(data, kind)) {
		Log::Error("the login data has no usable {0}", fault);
		return false;
	}
	bool isAnother = !User().userID.empty() && User().userID != data["userID"].AsText();
	if (!StartOverForAnother(data["userID"].AsText())) return false;
	Login().IsNowGame = false;
	DecideDownload(data);
	TakeAccount(data, kind);
	if (isAnother) Login().needReport = false;
	if (!data["curTime"].IsNull()) TimeSystem::Me().SetServerTime(data["curTime"].Double());
	TakePurchases(data);
	TakeReissues(NetServices::Payload::Unquoted(data["reissue"]));
	TakeOffers(data);
	IslandAssassin::IslandAssassin::Switch(data["islandAssassin"]); // without a word of it, it is off
	TakeUpdates(data);
	TakeNews(data);
	System().IsLogin = true;
	if (FileSaveData::SaveFile()) UploadNote::Clear(FileSaveData::UserID());
	if (kind == LoginKind::Channel && TimeSchedule::Me) TimeSchedule::Me->SetIsGetServiceTime();
	return true;
}

bool LoginData::HasUnsentGames() {
	constexpr int64_t Noting = 10'000; ///< the save that notes a backup comes milliseconds after it
	auto sent = ReadInt64(User().LastRaceTime);
	return !sent || HasNewerGame(User().userID, AsText(*sent + Noting));
}

void LoginData::NoteDeletion(const Json &preUnregTime) {
	LogoutState &deletion = System().logoutState;
	int64_t since = preUnregTime.Int64(-1);
	deletion.LogoutTime = since > 0 ? double(since / 1000 + TimeSystem::ZoneAhead) : 0;
	deletion.StateID = since > 0 ? 2 : 0;
}
