/*
 * Lets the player choose one of two doors and opens the panel behind it. Created wires the
 * buttons, Init then fills title and doors for the building, and the toggles keep ClickIndex up to
 * date until Into is pressed. Both the labels and the panel opened come from DoorOf, so they
 * cannot disagree.
 */
#include "game/home/strengthen/IntoStrengthenPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "tables/system_chapter2_def.h"

COMPONENT_NAME(IntoStrengthenPanel)

namespace {

// The hints take four words in a row from FirstHint, 817 to 820, right before HintTitle.
enum { EstateTitle = 814, TrainEquipment, TrainPets, FirstHint, HintTitle = 821 };

struct Door {
	int word, picture;
	const char *panel;
};

const Door &DoorOf(int building, int index) {
	static constexpr Door Doors[2][2] = {
	    {{Words::Strengthening, 1, "PlayerNurturesPanel"}, {EstateTitle, 2, "BuildLvUpPanel"}},
	    {{TrainEquipment, 3, "EquipNurturesPanel"}, {TrainPets, 4, "PetNurturesPanel"}},
	};
	// Building 1 reads the first row, any other the second; doors count from 1. Building 3 with
	// door 2 thus gives TrainPets.
	return Doors[building != 1][index - 1];
}

} // namespace

void IntoStrengthenPanel::Created() {
	SetText("False/Text", Word(Words::Cancel));
	SetText("Into/Text", Word(Words::Enter));
	SetText("HintUI/Title", Word(HintTitle));
	SetText("HintUI/Desc",
	        Join({Word(FirstHint), Word(FirstHint + 1), Word(FirstHint + 2), Word(FirstHint + 3)}, "\n"));
	SetText("HintUI/Button/Text", Word(Words::Confirm));
	OnClick("Into", &IntoStrengthenPanel::OnClickIntoBtn);
	OnClick("Hint", [this] { At("HintUI")->Show(true); });
	OnClick("HintUI/Button", [this] { At("HintUI")->Show(false); });
	for (auto *button : {"False", "Ret"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	for (int index : {1, 2})
		Find<Toggle>(Format("Doors/{0}", index))->changed.Add([this, index](bool isOn) {
			// The toggle being left reports as well, with false, and must not change the choice.
			if (isOn) ClickIndex = index;
		});
}

void IntoStrengthenPanel::Init(int BuildID) {
	buildID = BuildID;
	if (auto *row = CSV::system_chapter2_def::Get(BuildID)) SetText("Title", DescFormat::GetDesc(row->name()));
	for (int index : {1, 2}) {
		const Door &door = DoorOf(buildID, index);
		SetText(Format("Doors/{0}/Text", index), Word(door.word));
		Find<Image>(Format("Doors/{0}/Picture", index))->sprite = LoadSprite::GetStrengthBuildImage(door.picture);
	}
	At("HintUI")->Show(false);
}

void IntoStrengthenPanel::OnClickIntoBtn() {
	LoadPanel::AddPanel(DoorOf(buildID, ClickIndex).panel);
	LoadPanel::ClosePanel(node);
}
