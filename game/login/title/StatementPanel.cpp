/*
 * Shows the advice for four seconds and the licence notice for four more, then makes way for the
 * login. Created sets the first text and starts ShowTexts, which waits, changes the text and ends
 * in LeadOn. Requests for the time and about the game centre are sent at the beginning, so they
 * can be answered while the player reads.
 */
#include "game/login/title/StatementPanel.h"

#include "engine/base/Texts.h"
#include "game/app/BuildSettings.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/DescFormat.h"
#include "game/login/LoginWays.h"
#include "game/login/channels/Channels.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/world/clock/TimeSchedule.h"

COMPONENT_NAME(StatementPanel)
SCREEN(StatementPanel, .isQuiet = true)

static constexpr const char *Advice =
    "抵制不良游戏  拒绝盗版游戏\n注意自我保护  谨防受骗上当\n适度游戏益脑  沉迷游戏伤身\n合理安排时间  享受健康生活#"
    "抵制不良遊戲  拒絕盜版遊戲\n注意自我保護  謹防受騙上當\n適度遊戲益腦  沉迷遊戲傷身\n合理安排時間  享受健康生活#"
    "Turn down harmful and pirated games.\nLook after yourself, and beware of fraud.\n"
    "A little play is good for the mind; too much is not.\nPlan your time, and live well.";

static std::string LicenceNotice() {
	struct {
		const char *label, *setting;
	} lines[] = {{"游戏著作权人：#遊戲著作權人：#Copyright: ", "LicenceHolder"},
	             {"出版服务单位：#出版服務單位：#Publisher: ", "LicencePublisher"},
	             {"    批  准  文  号：#    批  准  文  號：#Approval: ", "LicenceApproval"},
	             {"出  版  物  号：ISBN #出  版  物  號：ISBN #ISBN ", "LicenceBook"},
	             {"文网游备字   :#文網遊備字   :#Online game filing: ", "LicenceOnlineGame"},
	             {"App 备 案 号：#App 備 案 號：#App filing: ", "LicenceApp"}};
	std::string notice;
	// Both label and setting go through GetDesc, so a setting may hold its languages divided by
	// "#" as well. The line break is put before each line but the first, so none is left at the
	// end.
	for (auto &[label, setting] : lines)
		notice += (notice.empty() ? "" : "\n") + DescFormat::GetDesc(label) +
		          DescFormat::GetDesc(BuildSettings::Get(setting));
	return notice;
}

void StatementPanel::Created() {
	SetText("Text", DescFormat::GetDesc(Advice));
	Run(ShowTexts());
	if (TimeSchedule::Me) {
		TimeSchedule::Me->LoadBigPanel();
		TimeSchedule::Me->GetServiceTime();
	}
	// The title reads IsStartFromGameCenter to decide what it offers, so the question is asked
	// this early.
	if (FileSaveData::Me->Platform == "VIVO" && Android_Vivo::Me) Android_Vivo::Me->GetIsStartFromGameCenter();
}

Task StatementPanel::ShowTexts() {
	co_await Seconds(4);
	Find<Text>("Text")->size = 25;
	SetText("Text", LicenceNotice());
	co_await Seconds(4);
	LeadOn();
}

void StatementPanel::LeadOn() {
	if (AudioPanel::Me) {
		AudioPanel::Me->SetGSystem();
		AudioPanel::Me->SetBGAudio("OldBG");
	}
	// Damaged files stay as they are, and a login would write to them.
	if (!LoadPanel::PanelIsActive("DataExceptionPanel")) LoginWays::Begin();
	// Closed last, because the code above still runs on behalf of this panel.
	LoadPanel::ClosePanel(node);
}
