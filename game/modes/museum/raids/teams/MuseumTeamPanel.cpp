/*
 * Lets the player invite others to a raiding team, join one, and look at or leave his own. The
 * state lives in Museum::Instance; the panel reads it anew and sends changes as requests whose
 * answers come back through Updated. Frame checks about once a second for what has run out,
 * rebuilds the list when the Version of the invitations differs from the one last drawn, and then
 * refreshes the buttons. WhyNoTeam decides both how the buttons look and whether a tap is refused.
 * The smaller panels are nodes of this one, shown and hidden in place.
 */
#include "game/modes/museum/raids/teams/MuseumTeamPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Choice.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/lineups/MuseumFormationPanel.h"
#include "game/save/FileSaveData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumTeamPanel)

enum : int { Name = 390, TeamUp = 3527, Share = 3533, Leave = 3542, NoTeam = 3539 };
// The dropdown's index selects from this list, so its options must stand in the same order. Half
// is an index too: RewardPercents[2] is 50.
constexpr int RewardPercents[] = {30, 40, 50, 60, 70}, Half = 2;

static const MuseumTeamInfo &ThisTeam() { return Museum::Instance->museumTeamInfo; }
static std::string Line(int text, const std::string &value) { return Word(text) + Word(Words::Colon) + value; }
static int OwnID() { return ToInt(FileSaveData::UserID()); }
static void Note(std::string_view event, const std::string &value) {
	TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", event, value);
}
static void Confirm(std::string question, std::function<void()> then) {
	// If the dialog does not open, the action is dropped, not carried out unasked.
	if (auto dialog = Open<SmallHintPanel>())
		dialog->Init_2(Word(Words::Note), std::move(question), Word(Words::OK), Word(Words::Cancel), std::move(then));
}

void MuseumTeamPanel::Created() {
	auto bind = [this](const char *button, void (MuseumTeamPanel::*action)()) { OnClick(button, action); };
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	bind("Help", &MuseumTeamPanel::OnClickHelp);
	bind("SortButton", &MuseumTeamPanel::OnClickSort);
	bind("LaunchRequestButton", &MuseumTeamPanel::OnClickLaunchRequest);
	bind("MyRequestButton", &MuseumTeamPanel::OnClickMyRequest);
	bind("MyTeamButton", &MuseumTeamPanel::OnClickMyTeam);
	bind("TeamHintPanel/True", &MuseumTeamPanel::OnClickAcceptTrue);
	bind("LaunchRequestPanel/True", &MuseumTeamPanel::OnClickLaunchRequestTrue);
	bind("MyRequestPanel/False", &MuseumTeamPanel::OnClickCancelTeamRequest);
	bind("TeamInfoPanel/Quit", &MuseumTeamPanel::OnClickQuitTeam);
	bind("TeamInfoPanel/Formation", &MuseumTeamPanel::OnClickTeammateFormation);
	OnClick("TeamHintPanel/Formation", [] {
		if (auto panel = Open<MuseumFormationPanel>()) panel->Init(Museum::Attacks);
	});
	// These buttons just close the panel they belong to: "TeamHintPanel/Ret" is split to
	// "TeamHintPanel". For MyRequestPanel and TeamInfoPanel that includes True, while False and
	// Quit, bound above, do the work.
	for (const char *button :
	     {"TeamHintPanel/False", "TeamHintPanel/Ret", "LaunchRequestPanel/False", "LaunchRequestPanel/Ret",
	      "MyRequestPanel/True", "MyRequestPanel/Ret", "TeamInfoPanel/True", "TeamInfoPanel/Ret"})
		OnClick(button, [part = At(Split(button, "/")[0])] { part->Show(false); });
	Uncovered::Keep(Find<Text>("MyCombat"), [] { // the line-up can be changed from here
		return Line(Words::Strength, AsText(Museum::CombatOfAll(Museum::Attacks)));
	});
	InitList();
}

void MuseumTeamPanel::Frame() {
	constexpr int Left = 3713;
	// Steps are added up until they reach 1, so the rest runs about once a second and not in each
	// frame.
	if ((updateTimer += Clock::Step()) < 1) return;
	updateTimer = 0;
	auto &museum = *Museum::Instance;
	// Worked out before hasTeam is cleared below. On the next round hasTeam is false, so one ended
	// team asks for the list once.
	bool isOver = ThisTeam().hasTeam && ThisTeam().GetSurplusTime() < 1;
	museum.museumTeamInfo.hasTeam &= !isOver;
	// OnUpdate stands first because it also drops the expired invitations; behind isOver it would
	// be skipped whenever a team ends.
	if (museum.museumTeamRequestInfo.OnUpdate() || isOver)
		Museum::GetMuseumunTeamRequestList(Updated());                                 // others have come
	if (!ThisTeam().isSearch) museum.museumTeamRequestInfo.DeleteTeamRequest(OwnID()); // somebody has accepted it
	// Compared after the deletions above, so that they show in the same round. InitList stores the
	// new Version.
	if (museum.museumTeamRequestInfo.Version != teamRequestVersion) InitList();
	SetText("Times", Format("{0}{1}{2} / {3}", Word(Left), Word(Words::Colon), museum.museumBaseInfo.teamTimes,
	                        museum.museumConfig.dailyTeamTimes));
	// Comes after InitList, whose new rows do not yet have the look of their buttons.
	UpdateButton();
}

void MuseumTeamPanel::UpdateButton() {
	// One of the three buttons shows at a time. An open invitation goes before a team, and the
	// launch button needs neither.
	At("MyRequestButton")->Show(ThisTeam().isSearch);
	At("MyTeamButton")->Show(!ThisTeam().isSearch && ThisTeam().hasTeam);
	At("LaunchRequestButton")->Show(!ThisTeam().isSearch && !ThisTeam().hasTeam);
	ShowAsReady(At("LaunchRequestButton"), !WhyNoTeam());
	// InitList has put the author's ID into the row's name. The player's own row stays ready even
	// when he may not team up, since its button withdraws the invitation. Rows that are being
	// removed are passed over.
	for (const NodeRef &item : Find<Scroll>("Scroll View")->Content()->Children())
		if (!item->Dying()) ShowAsReady(item->At("Button"), item->name == AsText(OwnID()) || !WhyNoTeam());
	// The small panels close by themselves once the thing they describe is gone.
	if (!ThisTeam().isSearch) At("MyRequestPanel")->Show(false); // accepted or out of date
	if (!ThisTeam().hasTeam) At("TeamInfoPanel")->Show(false);
}

void MuseumTeamPanel::InitList() {
	constexpr int Author = 3532;
	auto &requests = Museum::Instance->museumTeamRequestInfo;
	teamRequestVersion = requests.Version;
	std::vector<TeamRequest> listed;
	// Copies, so that sorting leaves the dictionary's order alone and each row's click keeps its
	// request even after that has been dropped.
	for (auto &[user, request] : requests.teamRequestDic) listed.push_back(request);
	// Equal strengths keep the dictionary's order. A sortType other than these two leaves the
	// whole list in it.
	if (sortType == StrongestFirst) std::ranges::stable_sort(listed, std::greater(), &TeamRequest::totalCombat);
	if (sortType == WeakestFirst) std::ranges::stable_sort(listed, {}, &TeamRequest::totalCombat);
	NodeRef list = Find<Scroll>("Scroll View")->Content();
	Util::RemoveChildren(list);
	for (const TeamRequest &request : listed) {
		NodeRef item = Util::CloneObj(At("Item"), list);
		item->name = AsText(request.userID);
		bool isOwn = request.userID == OwnID();
		item->Find<Text>("Time")->text = request.GetLaunchTime();
		item->Find<Text>("Name")->text = Line(Author, request.nickName);
		item->Find<Text>("Combat")->text = Line(Words::Strength, AsText(request.totalCombat));
		// Shown from the reader's side: with a rewardPercent of 60 the author reads 60%, everybody
		// else 40%.
		item->Find<Text>("Reward")->text =
		    Line(Share, AsText(isOwn ? request.rewardPercent : 100 - request.rewardPercent) + "%");
		item->Find<Text>("Button/Text")->text = Word(isOwn ? Leave : TeamUp);
		item->Find<Button>("Button")->click.Set(
		    [this, isOwn, request] { isOwn ? OnClickCancelTeamRequest() : OnClickAccept(request); });
	}
	SetText("Null", listed.empty() ? Word(Words::None) : "");
}

void MuseumTeamPanel::OnClickSort() {
	// The first tap brings the strongest to the top, unless they are there already; further taps
	// alternate.
	sortType = sortType == StrongestFirst ? WeakestFirst : StrongestFirst;
	InitList();
	UpdateButton();
}

std::function<void()> MuseumTeamPanel::Updated() {
	// The answer may arrive after the panel is gone, so the callback holds a Ref and tests it
	// instead of keeping a bare this.
	return [self = Ref(this)] {
		if (self) self->UpdateUI();
	};
}

// Returns the number of the text that explains the refusal, or 0 when the player may team up, so
// callers can use it as a condition and as a Toast. The first reason that applies wins: with an
// open invitation and no teams left today it is 3496, not 3714.
int MuseumTeamPanel::WhyNoTeam() {
	enum { HasInvited = 3496, HasTeam, NoneLeft = 3714 };
	return ThisTeam().isSearch                              ? int(HasInvited)
	       : ThisTeam().hasTeam                             ? int(HasTeam)
	       : Museum::Instance->museumBaseInfo.teamTimes < 1 ? int(NoneLeft)
	                                                        : 0;
}

// Inviting others

void MuseumTeamPanel::OnClickLaunchRequest() {
	if (int refusal = WhyNoTeam()) return Toast(refusal);
	At("LaunchRequestPanel")->Show(true);
	// Chosen anew at each opening, so an earlier choice does not linger.
	Find<Choice>("LaunchRequestPanel/RewardPercentDropdown")->Set(Half);
}

void MuseumTeamPanel::OnClickLaunchRequestTrue() {
	constexpr int Question = 3537;
	// Read now, and captured by value, so the percentage in the question is the one that is sent.
	// The strength is read after the confirmation.
	int percent = RewardPercents[Find<Choice>("LaunchRequestPanel/RewardPercentDropdown")->Index()];
	At("LaunchRequestPanel")->Show(false);
	Confirm(Format(Word(Question), percent), [percent, updated = Updated()] {
		Museum::LaunchMuseumTeamRequest(percent, Museum::GetIntrusionFormation()["totalCombat"].Int(), updated);
		Note("发起集结请求", AsText(percent));
	});
}

void MuseumTeamPanel::OnClickMyRequest() {
	enum { InviteFirst = 3538, Sent = 3551 };
	auto find = [] { return Museum::Instance->museumTeamRequestInfo.teamRequestDic.Find(OwnID()); };
	auto *own = find();
	if (!ThisTeam().isSearch) return Toast(InviteFirst);
	// The player is known to have an invitation, but the list lacks it. The list is fetched, and
	// the method runs again only if the invitation has turned up, which keeps it from asking
	// forever.
	if (!own) // the answer to it was lost
		return Museum::GetMuseumunTeamRequestList([self = Ref(this), find] {
			if (self && find()) self->OnClickMyRequest();
		});
	At("MyRequestPanel")->Show(true);
	SetText("MyRequestPanel/RewardPercent", Line(Share, AsText(own->rewardPercent) + "%"));
	SetText("MyRequestPanel/Time", Line(Sent, own->GetLaunchTime()));
}

void MuseumTeamPanel::OnClickCancelTeamRequest() {
	constexpr int Question = 3540;
	Confirm(Word(Question), [self = Ref(this), updated = Updated()] {
		// The panel may have closed while the question was open; the withdrawal is sent all the
		// same.
		if (self) self->At("MyRequestPanel")->Show(false);
		Museum::CancelMuseumTeamRequest(updated);
		Note("删除集结请求", "*");
	});
}

// Joining somebody

void MuseumTeamPanel::OnClickAccept(const TeamRequest &request) {
	constexpr int Question = 3534;
	if (int refusal = WhyNoTeam()) return Toast(refusal);
	// ID and percentage are kept for OnClickAcceptTrue, which runs on a later tap, when the
	// invitation may have left the list.
	currentTeamRequest = request.userID;
	currentPercent = request.rewardPercent;
	At("TeamHintPanel")->Show(true);
	SetText("TeamHintPanel/Desc", Format(Word(Question), request.nickName));
}

void MuseumTeamPanel::OnClickAcceptTrue() {
	constexpr int NoLineUp = 3563;
	// Refused before the hint is hidden, so its Formation button stays within reach for setting up
	// a line-up.
	if (!Museum::HasFormation(Museum::Attacks)) return Toast(NoLineUp);
	At("TeamHintPanel")->Show(false);
	// Fetched once, so the line-up and the strength sent with it agree.
	Json formation = Museum::GetIntrusionFormation();
	Museum::AcceptMuseumTeamRequest(currentTeamRequest, formation, formation["totalCombat"].Int(), Updated());
	Note("接受集结请求", AsText(currentPercent));
}

// The team

void MuseumTeamPanel::OnClickMyTeam() {
	// Leader and Member are numbers of texts here, 3545 and 3546. They hide nothing of
	// MuseumTeamInfo::Leader, which is 1 and is compared with identity below.
	enum { Identity = 3544, Leader, Member, Since };
	if (!ThisTeam().hasTeam) return Toast(NoTeam);
	bool leads = ThisTeam().identity == MuseumTeamInfo::Leader;
	At("TeamInfoPanel")->Show(true);
	SetText("TeamInfoPanel/Nickname", Line(Name, ThisTeam().teammateNickName));
	SetText("TeamInfoPanel/Combat", Line(Words::Strength, AsText(ThisTeam().totalCombat)));
	SetText("TeamInfoPanel/Time", Line(Since, DateText(ThisTeam().teamTime)));
	SetText("TeamInfoPanel/RewardPercent", Line(Share, AsText(ThisTeam().OwnPercent()) + "%"));
	SetText("TeamInfoPanel/Identity", Line(Identity, Word(leads ? Leader : Member)));
	// Only the leader is offered the teammate's line-up.
	At("TeamInfoPanel/Formation")->Show(leads);
}

void MuseumTeamPanel::OnClickQuitTeam() {
	constexpr int Question = 3552;
	if (!ThisTeam().hasTeam) return Toast(NoTeam);
	Confirm(Word(Question), [self = Ref(this), updated = Updated()] {
		// As with withdrawing an invitation, leaving the team does not depend on this panel still
		// being there.
		if (self) self->At("TeamInfoPanel")->Show(false);
		Museum::QuitMuseumTeam(updated);
		Note("退出集结", "*");
	});
}

void MuseumTeamPanel::OnClickTeammateFormation() {
	auto show = [](const Json &formation) {
		constexpr int Title = 3588;
		if (!formation.IsObject()) return;
		if (auto panel = Open<MuseumFormationPanel>()) panel->Init_Preview(Word(Title), formation);
	};
	// A line-up already at hand is shown at once; otherwise the same function receives the answer.
	// It checks for an object itself, so an answer without one opens nothing.
	ThisTeam().teammateFormation.IsObject() ? show(ThisTeam().teammateFormation)
	                                        : Museum::SeeMuseumTeammateFormation(show);
}

void MuseumTeamPanel::OnClickHelp() {
	constexpr int Rules = 3560;
	int hours = Museum::Instance->museumConfig.teamRequestExpire;
	// The hours are given twice because the rules text is formatted with two values; invitations
	// and teams run out by the same limit.
	if (auto hint = Open<LongHintPanel>()) hint->Init(Word(Words::Note), Format(Word(Rules), hours, hours));
}

}
