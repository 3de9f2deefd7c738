/*
 * Puts together one message from the caller's text or a general one, the error code and, if there
 * is a user id, its displayed form, then holds the clock. The button does not close the panel but
 * quits the program.
 */
#include "game/login/DataExceptionPanel.h"

#include "engine/App.h"
#include "game/app/BuildSettings.h"
#include "game/app/Words.h"
#include "game/save/FileSaveData.h"
#include "game/save/files/FileEncryption.h"
#include "game/ui/Screen.h"
#include "game/world/mainscreen/MainPanel.h"

COMPONENT_NAME(DataExceptionPanel)
SCREEN(DataExceptionPanel, .world = Screen::Still)

Global<Ref<DataExceptionPanel>> DataExceptionPanel::Me;

void DataExceptionPanel::Created() {
	Me = this;
	OnClick("Button", &DataExceptionPanel::OnClickTrue);
}

void DataExceptionPanel::Init(int code, const std::string &desc) {
	std::string text = desc.empty() ? Word(*MainPanel::Me ? 2621 : 2616) : desc;
	text += "\n" + ConvertHex1(code);
	if (const std::string &user = FileSaveData::UserID(); !user.empty())
		text += "\n" + FileEncryption::MD5Encrypt(user, BuildSettings::Get("DisplayKey"));
	SetText("Title", Word(Words::Note));
	SetText("Desc", text);
	SetText("Button/Text", Word(Words::OK));
	pause.Begin();
}

std::string DataExceptionPanel::ConvertHex1(int value) {
	// Room for "0x", eight digits and the closing zero. The cast lets a negative code fit too: -1
	// gives "0xffffffff".
	char text[11];
	std::snprintf(text, sizeof text, "0x%08x", unsigned(value));
	return text;
}

void DataExceptionPanel::OnClickTrue() { App::Quit(); }
