// What the desk host does for the stores besides logging in and paying.

#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/app/Words.h"
#include "game/host/DeskHost.h"
#include "game/save/files/GameFilePath.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"

namespace {

using Request = DeskHost::Request;

enum { PictureSaved = 5038, PictureNotSaved = 5042 };

void AskToQuit(const Request &call) {
	call.Reply([] { LoadPanel::AddPanel("QuitPanel"); });
}

void AskPermission(const Request &call) {
	if (call.IsRefused()) call.Answer("ShowPermissionHint", "300");
}

void SaveToPhoto(const Request &call) {
	std::string copy = GameFilePath::GetfilePath("Photos/" + Files::NameOf(call.Text(0)), true);
	auto picture = call.IsRefused() ? std::nullopt : Files::Read(call.Text(0));
	bool isSaved = picture && Files::Write(copy, *picture);
	call.Reply([=] {
		if (auto note = Open<ShowHintInfoPanel>())
			note->Init(Word(Words::Note), isSaved ? Format(Word(PictureSaved), copy) : Word(PictureNotSaved));
	});
}

/// There is no game centre to go to, so the player is back at once, as if he had come from there.
void VisitGameCentre(const Request &call) {
	if (!call.IsRefused()) call.Answer("SetIsStartFromGameCenter", "true");
}

/// For calls that tell the host something and have no answer.
void TakeNote(const Request &) {}

const bool deviceServed = DeskHost::Serve({
    {"QuitGame", AskToQuit},
    {"ExitGame", AskToQuit},
    {"doSdkQuit", AskToQuit},
    {"requestPermission", AskPermission},
    {"SaveToPhoto", SaveToPhoto},
    {"JumpToVivoGameCenter", VisitGameCentre},
    {"GetIsStartFromGameCenter", [](const Request &call) { call.Answer("SetIsStartFromGameCenter", "false"); }},
    {"GetIshasNotch", [](const Request &call) { call.Answer("SetIsHasNotch", "false"); }},
    {"GetLoginID", TakeNote},
    {"onEventRegister", TakeNote},
    {"onEventPay", TakeNote},
});

} // namespace
