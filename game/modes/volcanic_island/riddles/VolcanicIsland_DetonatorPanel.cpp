/*
 * Shows the code kept in the island's shared stelePassword on a row of wheels and lets the player
 * try it or wipe it. The panel has no copy of its own: SetPasswordShow reads the shared string on
 * creation and after a reset. OnClickDetonate leaves the check and all its effects to the static
 * Detonate and adds only the message and the closing. A wrong code stays as it was typed until the
 * reset clears it.
 */
#include "game/modes/volcanic_island/riddles/VolcanicIsland_DetonatorPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/riddles/IslandElement.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/ui/gestures/ListenClickEventType.h"
#include "game/world/scenes/ScenePassModule.h"

namespace VolcanicIsland {

COMPONENT_NAME(VolcanicIsland_DetonatorPanel)

namespace {
enum : int { WrongCode = 2775, Boom = 2776, Title = 2777, Fire = 2778, Reset = 2779, Help = 3211 };
enum Elements : int { Stele = 500000, Detonator = 500001, Stopper = 500002 };
} // namespace

void VolcanicIsland_DetonatorPanel::Created() {
	SetText("Content/Title", Word(Title));
	SetText("Content/Button/1/Text", Word(Fire));
	SetText("Content/Button/2/Text", Word(Reset));
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Content/Help", [] {
		if (auto help = Open<ShowHintInfoPanel>()) help->Init(Word(Words::Note), Word(Help));
	});
	BindButton(1, "Detonate", &VolcanicIsland_DetonatorPanel::OnClickDetonate);
	BindButton(2, "Reset", &VolcanicIsland_DetonatorPanel::OnClickReset);
	SetPasswordShow();
}

/// Its picture is another one while it is held.
void VolcanicIsland_DetonatorPanel::BindButton(int number, const char *picture,
                                               void (VolcanicIsland_DetonatorPanel::*press)()) {
	std::string path = Format("Content/Button/{0}", number);
	// The handlers outlive this call, so they copy the image and the pointer to the picture's
	// name. That pointer stays valid because both callers pass string literals.
	auto show = [image = Find<Image>(path), picture](int state) {
		image->sprite = LoadSprite::GetVolcanicIslandImage(Format("{0}_{1}", picture, state));
	};
	auto gestures = Find<ListenClickEventType>(path);
	gestures->ClickDownEvent.Add([show] { show(2); });
	gestures->ClickUpEvent.Add([show] { show(1); });
	// Leaving the button counts as letting go, or the held picture could stay.
	gestures->ExitEvent.Add([show] { show(1); });
	OnClick(path, press);
	show(1);
}

void VolcanicIsland_DetonatorPanel::SetPasswordShow() {
	constexpr int Figures = 9; // from 1 on
	std::string typed = VolcanicIsland::Instance->stelePassword;
	// Only the copy is filled up: with five wheels, a typed "35" shows as 3, 5, 1, 1, 1, while the
	// stored code is still "35".
	typed.resize(VolcanicIsland::StelePasswordLength, '1');
	for (int wheel = 1; char character : typed) {
		int digit = character - '0';
		std::string path = Format("Content/Password/Item_{0}/", wheel++);
		SetText(path + "0", AsText(digit));
		// The neighbours run in a ring from 1 to 9: after 9 comes 1, and before 1 comes 9.
		SetText(path + "1", AsText(digit >= Figures ? 1 : digit + 1));
		SetText(path + "-1", AsText(digit <= 1 ? Figures : digit - 1));
	}
}

bool VolcanicIsland_DetonatorPanel::Detonate() {
	// The whole string has to match, and nothing is marked or given before this check.
	if (VolcanicIsland::Instance->stelePassword != VolcanicIsland::CorrectStelePassword) return false;
	IslandElement::UseUp(Stele);
	IslandElement::Solve(Detonator, IslandElement::YouGet);
	ScenePassModule::WidgetFinish(Stopper);
	IslandElement::Report("完成引爆器");
	return true;
}

void VolcanicIsland_DetonatorPanel::OnClickDetonate() {
	if (!Detonate()) return Toast(WrongCode);
	Toast(Boom);
	LoadPanel::ClosePanel(node);
}

void VolcanicIsland_DetonatorPanel::OnClickReset() {
	VolcanicIsland::Instance->stelePassword.clear();
	SetPasswordShow();
}

} // namespace VolcanicIsland
