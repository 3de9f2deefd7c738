/*
 * Lets the player answer a share request by hand. `Share` reads the picture and opens the panel, a
 * button passes its result to `End`, and the caller hears it through the request's reply.
 */
#include "game/host/sharing/PracticeSharePanel.h"

#include "engine/draw/Pictures.h"
#include "engine/files/Files.h"
#include "engine/ui/Image.h"
#include "game/host/DeskHost.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(PracticeSharePanel)
SCREEN(PracticeSharePanel, .world = Screen::Still) // on a phone the game is in the background now

void PracticeSharePanel::Share(const std::string &file, std::function<void(Result, std::string)> answer) {
	DeskHost::Request call = DeskHost::Begin("Share");
	auto texture = Texture::FromPicture(Files::Read(file).value_or(""));
	bool isRefused = call.quirk == DeskHost::Quirk::Refuse || call.quirk == DeskHost::Quirk::Fail;
	// An unreadable picture, a refusing or failing quirk and a panel that does not open all leave
	// this null, and share one failure answer.
	auto panel = texture && !isRefused ? Open<PracticeSharePanel>() : Ref<PracticeSharePanel>();
	if (!panel) return call.Reply([=] { answer(Result::Fail, "cannot share " + file); });

	// Whoever shares takes the first answer for the share, and would take a second for another.
	if (call.quirk == DeskHost::Quirk::Twice) call.quirk = DeskHost::Quirk::None;
	// The image gets a bare pointer, so the panel must own the picture for as long as it shows it.
	panel->picture = Pictures::Make(texture);
	panel->Find<Image>("Picture")->sprite = panel->picture.get();
	panel->SetText("File", file);
	panel->ended = [=](Result result) { call.Reply([=] { answer(result, ""); }); };
}

void PracticeSharePanel::Created() {
	OnClick("True", [this] { End(Result::Success); });
	OnClick("False", [this] { End(Result::Cancel); });
}

void PracticeSharePanel::End(Result result) {
	if (ended) ended(result);
	LoadPanel::ClosePanel(node);
}
