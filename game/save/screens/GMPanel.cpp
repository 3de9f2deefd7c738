/*
 * Leads the player from a notice to a choice between sending and fetching the saves, and asks once
 * more before a job starts beside the game. UpType, set by the choice, decides both which job
 * Confirm starts and what SetResult does with its outcome. TransferPanel::Frame watches the job
 * and calls SetResult at its end; a lost network gets there sooner, through Frame here.
 */
#include "game/save/screens/GMPanel.h"

#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/net/updates/FtpTest.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/FileCompression.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(GMPanel)

void GMPanel::Created() {
	OnClick("1/True", [this] { ShowPage("2"); });
	OnClick("1/False", &GMPanel::Close);
	OnClick("2/Up", [this] { Choose(1); });
	OnClick("2/Down", [this] { Choose(2); });
	OnClick("2/Ret", &GMPanel::Close);
	OnClick("ConfirmUI/True", &GMPanel::Confirm);
	OnClick("ConfirmUI/False", [this] { At("ConfirmUI")->Show(false); });
	OnClick("ResultUI/Button", [this] { At("ResultUI")->Show(false); });

	SetText("1/Title", Word(717));
	SetText("1/Desc", Format("{0}\n\n{1}\n\n{2}", Word(718), Word(719), InRed(Word(720))));
	SetText("2/Title", Word(724));
	SetText("2/Desc", Word(721));
	SetText("2/Up/Text", Word(520));
	SetText("2/Down/Text", Word(521));
	for (const char *button : {"1/True/Text", "ConfirmUI/True/Text", "ResultUI/Button/Text"})
		SetText(button, Word(Words::Confirm));
	for (const char *button : {"1/False/Text", "ConfirmUI/False/Text"}) SetText(button, Word(Words::Cancel));
	if (!Network::Reachable()) Toast(Words::NoNetwork);
	FileCompression::CleanUp();
	ShowPage("1");
}

void GMPanel::ShowPage(std::string_view page) {
	for (const char *one : {"1", "2"}) At(one)->Show(one == page);
}

std::string GMPanel::LoginID() {
	const GameSystem &system = FileSaveData::Me->GSystem;
	return system.IsLogin ? std::string(Trim(system.LoginCallBack.LoginID)) : "";
}

void GMPanel::Choose(int type) {
	if (LoginID().empty()) return Toast(Words::LogInFirst);
	UpType = type;
	SetText("ConfirmUI/Desc", Word(type == 1 ? 722 : 723));
	At("ConfirmUI")->Show(true);
}

void GMPanel::Confirm() {
	At("ConfirmUI")->Show(false);
	// The login is looked up again because it may have ended while the question stood open. The
	// job takes its own copy of the ID, so it needs nothing of the panel.
	std::string player = LoginID();
	if (player.empty()) return Toast(Words::LogInFirst);
	ResultString.clear();
	if (UpType == 1)
		Start(488, [player](Cancelled) { return FileCompression::PackSaves() && FtpTest::UpText("GM_Up", player); });
	else
		Start(514, [player](Cancelled cancelled) {
			// The flag is read between download and restore: after a cancel in the meantime the
			// player's files stay untouched.
			return FtpTest::LoadText("GM_Down", player) && !*cancelled && FileCompression::RestoreSaves();
		});
}

void GMPanel::Frame() {
	if (Waiting() && !Network::Reachable()) {
		// Cancel drops the job, so TransferPanel::Frame below returns early and cannot report a
		// second result.
		Cancel();
		HideProgress();
		ResultString = Word(728);
		SetResult(false);
	}
	TransferPanel::Frame();
}

void GMPanel::SetResult(bool success) {
	if (success && UpType == 1) FileSaveData::SaveFile();
	if (success && UpType == 2) {
		// A fetch only succeeds if the restored files can be read as well; a SaveError turns text
		// 515 into 516.
		try {
			FileSaveData::ReLoadFile();
			FileSaveData::loadFileSaveResult();
			FileSaveData::MendSlots();
		} catch (const SaveError &error) {
			Log::Error("{0}", error.what());
			success = false;
		}
	}
	std::string text = Word(UpType == 1 ? (success ? 489 : 490) : (success ? 515 : 516));
	SetText("ResultUI/Desc", success || ResultString.empty() ? text : ResultString);
	At("ResultUI")->Show(true);
}

void GMPanel::Close() { LoadPanel::ClosePanel("GMPanel"); }

void GMPanel::Removed() {
	TransferPanel::Removed();
	FileCompression::CleanUp();
}
