/*
 * Lets the player choose an area and logs him in there. SelectArea opens the panel and starts
 * LoadAreas, which fills AreaData and shows the tabs; a desk store skips the list and goes
 * straight to LogIn. LogIn needs two answers in turn: the area gives an openID, and the game
 * server, asked with it, gives the login data. LoginCallback checks these, has LoginData take them
 * over and opens an update panel or the game. The chosen area is kept in AreaData's
 * currentSelectAreaID, which the list, the tabs and LogIn share.
 */
#include "game/login/areas/SelectAreaBase.h"

#include "engine/App.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/host/Stores.h"
#include "game/login/Asking.h"
#include "game/login/WaitBoxes.h"
#include "game/login/accounts/LogOutPanel.h"
#include "game/login/areas/LoginData.h"
#include "game/login/areas/UpdateClientPanel.h"
#include "game/login/areas/UpdateTabPanel.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/net/socket/GameServerService.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/FileEncryption.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"

COMPONENT_NAME(SelectAreaBase)

using namespace NetServices;

namespace {

enum { AccountDeleted = 5011, AreaName = 5016, PlayedLast = 5017, HasRole = 5018, NoRecord = 5019, BadAnswer = 5020 };
constexpr const char *Content = "Scroll View/Viewport/Content";
constexpr int HotArea = 1;
constexpr double DeletionRetry = 3; ///< seconds

std::string Refusal(const Json &answer) {
	// A code of Done gets here when the answer arrived but its contents could not be used.
	if (CodeOf(answer) == Codes::Done) return Word(BadAnswer);
	return CodeOf(answer).empty() ? Word(Words::NoAnswer) : Word(Words::ErrorCode) + CodeOf(answer);
}

std::string RoleText(int area) {
	int user = AreaData::Instance->areaDic[area];
	std::string role = "<size=16>" + (user > 0 ? Asking::Displayed(AsText(user)) : Word(NoRecord)) + "</size>";
	if (area == AreaData::Instance->recent) return "<color=green>" + Word(PlayedLast) + "</color>\n" + role;
	return user > 0 ? Word(HasRole) + "\n" + role : role;
}

} // namespace

void SelectAreaBase::SelectArea(LoginKind kind) {
	LoadPanel::AddPanel("SelectAreaPanel");
	NodeRef panel = LoadPanel::GetPanelTrans("SelectAreaPanel");
	auto self = panel ? panel->Get<SelectAreaBase>() : Ref<SelectAreaBase>();
	if (!self) return;
	// Must be set before LoadAreas runs, as a desk store logs in from there without a click, and
	// LoginCallback hands kind to LoginData.
	self->kind = kind;
	self->At("Title")->Parent()->Show(!Stores::IsDesk());
	self->Run(self->LoadAreas());
}

bool SelectAreaBase::IsHaveFile() {
	constexpr int Slots = 5;
	for (int slot = 0; slot < Slots; slot++)
		if (FileSaveData::Me->IsUsed(slot)) return true;
	return false;
}

void SelectAreaBase::Created() {
	OnClick("Button", [this] { Run(LogIn()); });
	for (auto tag : {AreaData::Recent, AreaData::All, AreaData::WithRole})
		OnClick(Format("Tags/{0}", int(tag)), [this, tag] { OnClickTag(tag); });
}

// The list

Task SelectAreaBase::LoadAreas() {
	Json answer;
	co_await Asking::AwaitCovered(ServicesDataMethod::GetAreaInfo, answer);
	AreaData::Instance->recent = -1; // that of another account in this run
	if (CodeOf(answer) != Codes::Done || !AreaData::Instance->Fill(answer["data"])) {
		if (Stores::IsDesk()) co_return LoginWays::GiveUp(Refusal(answer));
		// The box can outlive the panel, so the retry first checks that the panel is still there.
		co_return Asking::TellThen(Refusal(answer), [self = Ref(this)] {
			if (self) self->Run(self->LoadAreas());
		});
	}
	if (Stores::IsDesk()) {
		// A recent area that is in the list leaves the selection as it is. Otherwise the last of
		// all areas is taken: if Choose gives 0, 1 and 2, that is 2.
		if (!AreaData::Instance->areaDic.Contains(AreaData::Instance->recent))
			AreaData::Instance->currentSelectAreaID = AreaData::Instance->Choose(AreaData::All).back();
		co_return co_await LogIn(); // the title tells of a deletion that is under way
	}
	OnClickTag(AreaData::Instance->AreasWithRole().empty() ? AreaData::All : AreaData::Recent);
	co_await CheckDeletion();
}

Task SelectAreaBase::CheckDeletion() {
	Json answer;
	// There is no limit on the attempts: after each failure it waits 3 seconds and asks again,
	// until the service answers Done.
	while (true) {
		co_await Asking::AwaitCovered([](Callback done) { Requests::GetUnregisterInfo(done); }, answer);
		if (CodeOf(answer) == Codes::Done) break;
		if (answer.Has("code")) Log::Error("获取注销信息失败: {0}", CodeOf(answer));
		Open<LoadingPanel>();
		co_await Seconds(DeletionRetry);
	}
	const Json &info = answer["unregisterInfo"];
	// Sets the LogoutTime that the second branch below reads, so it has to come first. A time of 0
	// or less clears it, and then no panel opens.
	LoginData::NoteDeletion(info["preUnregTime"]);
	if (info["unregFlag"].Bool()) {
		Asking::TellThen(Word(AccountDeleted), App::Quit);
		LoadPanel::ClosePanel(node);
	} else if (System().logoutState.LogoutTime > 0) {
		Open<LogOutPanel>();
	}
}

void SelectAreaBase::OnClickTag(AreaData::Tag tag) {
	for (const NodeRef &button : At("Tags")->Children()) ShowAsTab(button, button->name == AsText(int(tag)));
	Util::RemoveChildren(At(Content));
	auto areas = AreaData::Instance->Choose(tag);
	for (int area : areas) AddItem(area);
	At("Null")->Show(areas.empty());
	At("Button")->Show(!areas.empty());
	// The items were just made anew, so the selection has to be marked on them again.
	OnSelectArea(AreaData::Instance->currentSelectAreaID);
}

void SelectAreaBase::AddItem(int area) {
	NodeRef item = At("Item")->Clone(At(Content));
	// The name carries the area's id, by which OnSelectArea finds the item to mark.
	item->name = AsText(area);
	item->Show(true);
	// Ids count from 0 but are shown from 1, so area 1 reads as 2. Widening before the addition
	// keeps the largest int from overflowing.
	item->Find<Text>("Name")->text = Format(Word(AreaName), int64_t(area) + 1);
	item->Find<Text>("Text")->text = RoleText(area);
	item->At("Image")->Show(area == HotArea);
	item->Get<Button>()->click.Add([this, area] { OnSelectArea(area); });
}

void SelectAreaBase::OnSelectArea(int area) {
	AreaData::Instance->currentSelectAreaID = area;
	for (const NodeRef &item : At(Content)->Children())
		item->Get<Image>()->sprite = LoadSprite::GetCommen(item->name == AsText(area) ? "Save_2" : "Save_1");
}

// Entering

Task SelectAreaBase::LogIn() {
	int area = AreaData::Instance->currentSelectAreaID;
	if (!AreaData::Instance->areaDic.Contains(area)) co_return;
	Json answer;
	co_await Asking::AwaitCovered([area](Callback done) { ServicesDataMethod::SelectArea(area, done); }, answer);
	// Copied out here because the second request below reuses answer.
	std::string openID = answer["data"]["openID"].AsText();
	if (CodeOf(answer) != Codes::Done || openID.empty())
		co_return Stores::IsDesk() ? LoginWays::GiveUp(Refusal(answer)) : Toast(Refusal(answer));

	LoginCallBack &login = System().LoginCallBack;
	login.openID = openID;
	auto enter = [&](Callback done) { Run(GameHttpService::RegisterForChannel(openID, login.access_token, done)); };
	co_await Asking::AwaitCovered(enter, answer);
	LoginCallback(answer);
}

void SelectAreaBase::LoginCallback(const Json &answer) {
	GameServerService::CloseClient();
	const Json &data = answer["loginData"];
	if (CodeOf(answer) != Codes::Accepted || data.IsNull()) return InitLoginFailMsg(Asking::ReasonOf(answer));
	// Checked before AnalysisLoginData changes any state. The signature is compared with the text
	// that Write makes of the parsed data, so a change in how Json writes its members would make
	// logins fail here.
	if (!FileEncryption::RSA_VerifyData(data.Write(), answer["sign"].Text()))
		return InitLoginFailMsg(Word(Words::NotVerified));
	// Also false when another account's games could not be put aside or this player's own could
	// not be brought back, not just for a bad member.
	if (!LoginData::AnalysisLoginData(data, kind)) return InitLoginFailMsg(Word(BadAnswer));

	const LoginCallBack &login = System().LoginCallBack;
	// A newer client goes before newer tables, and at most one of the two panels opens; with
	// neither pending, the game starts at once.
	if (login.versionInfo)
		Open<UpdateClientPanel>();
	else if (!login.tabNeed.empty())
		Open<UpdateTabPanel>();
	else
		LoginWays::IntoGame();
	LoadPanel::ClosePanel(node);
}

void SelectAreaBase::InitLoginFailMsg(const std::string &reason) {
	if (Stores::IsDesk()) return LoginWays::GiveUp(reason);
	System().LoginCallBack.userID.clear(); // or the device's files would be written in his name
	Find<ResultBox>("LoginFailUI")->Tell(Word(Words::LoginFailed), reason, Words::Confirm);
	Toast(Words::LoginFailed);
}
