/*
 * Offers the player's kept layouts, with buttons to use, save or unlock each place, and leaves the
 * work on the layouts to MuseumPresets. Every button first asks for confirmation through Ask. The
 * confirmed action can run when the panel is already gone, so it holds a Ref and tests it before
 * touching the panel, while the layout itself is handled either way.
 */
#include "game/modes/museum/grid/MuseumPresetPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/Items.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/modes/museum/collection/MuseumPayment.h"
#include "game/modes/museum/scene/MuseumEditor.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/SmallHintPanel.h"

namespace Museum {

COMPONENT_NAME(MuseumPresetPanel)
SCREEN(MuseumPresetPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

static constexpr int Price = 300; ///< diamonds for a further place

// The later questions count on from the first: AskKeep is 8051 and AskUnlock 8052.
enum : int { AskUse = 8050, AskKeep, AskUnlock };

static void Ask(int question, std::function<void()> confirmed) {
	if (auto hint = Open<SmallHintPanel>())
		hint->Init(Word(Words::Note), Format(Word(question), Price), std::move(confirmed));
}

void MuseumPresetPanel::Created() {
	OnClick("Ret", &MuseumPresetPanel::OnClose);
	for (int index = 0; index < MuseumPresets::PresetCount; index++) {
		NodeRef place = At("Preset/" + AsText(index));
		auto bind = [&](const char *button, void (MuseumPresetPanel::*handler)(int)) {
			// The index and the handler are captured by value, because the loop is long over when
			// a button is clicked.
			place->Find<Button>(button)->click.Set([this, handler, index] { (this->*handler)(index); });
		};
		bind("Use", &MuseumPresetPanel::OnClickUsePreset);
		bind("Save", &MuseumPresetPanel::OnClickSavePreset);
		bind("Unlock", &MuseumPresetPanel::OnClickUnlock);
	}
	InitButton();
}

void MuseumPresetPanel::InitButton() {
	for (int index = 0; index < MuseumPresets::PresetCount; index++) {
		NodeRef place = At("Preset/" + AsText(index));
		bool isUnlocked = MuseumPresets::IsPresetUnlocked(index);
		// A place can be open without a layout in it; GetPreset then gives null and only Save is
		// shown.
		place->At("Use")->Show(isUnlocked && MuseumPresets::GetPreset(index));
		place->At("Save")->Show(isUnlocked);
		place->At("Unlock")->Show(!isUnlocked);
	}
}

void MuseumPresetPanel::OnClickUsePreset(int index) {
	Ask(AskUse, [self = Ref<MuseumPresetPanel>(this), index] {
		// Ends an edit under way before the things on the map are replaced.
		if (MuseumEditor::Me) MuseumEditor::Me->Cancel();
		MuseumPresets::UsePreset(index);
		// Only now are the new things in place; worked out earlier, the score would still be that
		// of the old layout.
		MuseumScore::UpdateScore();
		MuseumScore::RecordsRankScore();
		if (MuseumPanel::Me) MuseumPanel::Me->Init();
		if (self) self->OnClose();
	});
}

void MuseumPresetPanel::OnClickSavePreset(int index) {
	Ask(AskKeep, [self = Ref<MuseumPresetPanel>(this), index] {
		MuseumPresets::SaveToPreset(index);
		if (self) self->OnClose();
	});
}

void MuseumPresetPanel::OnClickUnlock(int index) {
	Ask(AskUnlock, [self = Ref<MuseumPresetPanel>(this), index] {
		// The place is opened in the callback of the payment, not beside it. The panel stays open
		// and only swaps its buttons, so the new place can be used at once.
		PayCosts({{Items::Diamond.type, Items::Diamond.id, Price}}, "博物馆解锁预设", [self, index] {
			MuseumPresets::UnlockPreset(index);
			if (self) self->InitButton();
		});
	});
}

}
