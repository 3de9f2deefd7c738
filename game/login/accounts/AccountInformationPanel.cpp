/*
 * Shows the account's id, read once at creation, and leads on to the deletion screen.
 */
#include "game/login/accounts/AccountInformationPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/host/GameCentre.h"
#include "game/login/accounts/LogOutPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(AccountInformationPanel)

static std::string ShortID() {
	constexpr size_t TooLong = 50, Tail = 20;
	const std::string &id = FileSaveData::Me->GSystem.LoginCallBack.LoginID;
	// From 50 characters on, only the last 20 are shown: an id of 64 starts at character 44. The
	// platform's player id stands in for an empty one.
	if (!id.empty()) return Length(id) < TooLong ? id : Substring(id, Length(id) - Tail);
	auto player = GameCentre::Get().LocalPlayer();
	return player ? player->id : Word(Words::LogInFirst);
}

void AccountInformationPanel::Created() {
	SetText("IDBG/ID", ShortID());
	OnClick("LogOutBtn", [] { Open<LogOutPanel>(); });
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}
