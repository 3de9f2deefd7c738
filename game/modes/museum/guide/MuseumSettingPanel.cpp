/*
 * Unbinds the museum once no binding time is left and the player has confirmed. The panels close
 * only when the unbinding calls back, so until then the player stays where he is.
 */
#include "game/modes/museum/guide/MuseumSettingPanel.h"

#include "engine/base/Texts.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/save/RecordModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"

namespace Museum {

COMPONENT_NAME(MuseumSettingPanel)
SCREEN(MuseumSettingPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}})

void MuseumSettingPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Button/UnbindButton", [this] { OnClickUnbindButton(); });
}

void MuseumSettingPanel::OnClickUnbindButton() {
	// Question follows on from StillBound and is 3518.
	enum { StillBound = 3517, Question };
	constexpr int TimeToThink = 5;
	auto &museum = *Museum::Instance;
	if (museum.museumBaseInfo.GetSurplusBindTime() > 0)
		return Toast(Format(Word(StillBound), museum.museumBaseInfo.GetSurplusBindTimeString()));
	auto hint = Open<SmallHintPanel>();
	if (!hint) return;
	hint->Init_2(Word(Words::Note), Format(Word(Question), museum.museumConfig.bindFileCD), Word(Words::OK),
	             Word(Words::Cancel), [self = node] {
		             // Recorded on confirmation, before it is known whether the unbinding
		             // succeeds.
		             RecordModule::AddRecord(RecordModule::RecordGroupName::博物馆, "解除绑定");
		             Museum::UnbindMuseumFileID([self] {
			             // The museum's panel may be closed by now, so it is looked up here rather
			             // than remembered from before the question.
			             if (MuseumPanel::Me) LoadPanel::ClosePanel(MuseumPanel::Me->node);
			             LoadPanel::ClosePanel(self);
		             });
	             });
	hint->SetTrueButtonShowTime(TimeToThink);
}

}
