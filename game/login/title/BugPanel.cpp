/*
 * Collects an e-mail address and a description from the player and sends them with the packed
 * saves. OnClickBtn opens the form if there is a network, OnClickEmailTrueBtn checks it, stores
 * the description and starts the transfer, and SetResult shows how it ended. Form and result are
 * nodes of this one panel that are shown and hidden.
 */
#include "game/login/title/BugPanel.h"

#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "engine/scene/Clock.h"
#include "engine/ui/InputField.h"
#include "game/app/Words.h"
#include "game/net/updates/FtpTest.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/FileCompression.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

#include <regex>

COMPONENT_NAME(BugPanel)

void BugPanel::Created() {
	OnClick("Button", &BugPanel::OnClickBtn);
	OnClick("Ret", &BugPanel::OnClose);
	OnClick("EMailUI/True", &BugPanel::OnClickEmailTrueBtn);
	OnClick("EMailUI/False", &BugPanel::OnClickEmailFalseBtn);
	OnClick("ResultUI/Button", &BugPanel::OnClickReslutBtn);
	SetText("Title", Word(493));
	SetText("Desc", Word(483) + "\n\n" + Word(484) + "\n\n" + Word(485));
	SetText("Button/Text", Word(491));
	SetText("EMailUI/True/Text", Word(494));
	SetText("EMailUI/False/Text", Word(Words::Cancel));
	SetText("ResultUI/Button/Text", Word(Words::Confirm));
	FileCompression::CleanUp();
}

void BugPanel::OnClickBtn() {
	if (!Network::Reachable()) return Toast(Words::NoNetwork);
	SetText("EMailUI/Path/Title", Word(492));
	SetText("EMailUI/Desc/Title", Word(495));
	for (const char *field : {"EMailUI/Path/InputField/Placeholder", "EMailUI/Desc/InputField/Placeholder"})
		SetText(field, Word(486));
	At("EMailUI")->Show(true);
}

bool BugPanel::IsEmail(const std::string &text) {
	static const std::regex form(R"(\s*([A-Za-z0-9_-]+(\.\w+)*@(\w+\.)+\w{2,5})\s*)");
	// The length is checked first, so a very long text never reaches the regex. Spaces around the
	// address are allowed but count towards the 254, and the part after the last dot must have two
	// to five characters.
	return text.size() <= 254 && std::regex_match(text, form);
}

void BugPanel::OnClickEmailTrueBtn() {
	std::string email = Find<InputField>("EMailUI/Path/InputField")->Value();
	if (!IsEmail(email)) return Toast(497);
	GameSystem &system = FileSaveData::Me->GSystem;
	int64_t now = int64_t(Clock::LocalDate());
	// A time that is absent or cannot be read counts as 0, so a first report is not held up.
	if (now < ReadInt64(system.BugUpTime).value_or(0)) return Toast(496);
	// The description travels in the archive.
	system.BugUpTime = AsText(now);
	system.BugDesc = Find<InputField>("EMailUI/Desc/InputField")->Value();
	// Has to come before the transfer starts: a description that is only in memory would be
	// missing from the packed files.
	FileSaveData::SaveFile();
	At("EMailUI")->Show(false);
	// The address is trimmed, since IsEmail lets spaces pass, and copied into the task, which then
	// needs nothing from the input field. When packing fails, nothing is uploaded.
	Start(488, [email = std::string(Trim(email))](Cancelled) {
		return FileCompression::PackSaves() && FtpTest::UpText("Bug", email);
	});
}

void BugPanel::SetResult(bool success) {
	SetText("ResultUI/Desc", Word(success ? 489 : 490));
	At("ResultUI")->Show(true);
}

void BugPanel::OnClickEmailFalseBtn() { At("EMailUI")->Show(false); }
void BugPanel::OnClickReslutBtn() { At("ResultUI")->Show(false); }
void BugPanel::OnClose() { LoadPanel::ClosePanel(node); }
