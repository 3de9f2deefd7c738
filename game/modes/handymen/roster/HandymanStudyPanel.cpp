/*
 * Lets the player pick one of the sciences and study it with the helper handed to Init. A tap on a
 * course only stores the choice and redraws; the button passes helper and choice to
 * HandyManModule::Study, which decides. Show reads the values anew, so it is called after a new
 * choice and after a successful study.
 */
#include "game/modes/handymen/roster/HandymanStudyPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/partner_def.h"

COMPONENT_NAME(HandymanStudyPanel)
SCREEN(HandymanStudyPanel, .taps = Screen::Guided)

void HandymanStudyPanel::Created() {
	// The field has no initial value; the first science is chosen until a tap picks another.
	ClickCoursesID = HandymanAbilities::FirstScience;
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", [this] { OnClickTrueBtn(); });
	for (int course = HandymanAbilities::FirstScience; course <= HandymanAbilities::LastScience; course++)
		OnClick(Format("List/{0}", course), [this, course] {
			ClickCoursesID = course;
			Show();
		});
}

void HandymanStudyPanel::Init(std::shared_ptr<Handyman> handyman) {
	auto *row = handyman ? CSV::partner_def::Find(handyman->ID) : nullptr;
	// Without a helper or without his row there is nothing to draw, and ThisHandyman stays unset:
	// Show and OnClickTrueBtn dereference it unchecked.
	if (!row) return LoadPanel::ClosePanel(node);
	ThisHandyman = std::move(handyman);
	SetText("Name", DescFormat::GetDesc(row->name()));
	Find<Image>("Image")->sprite = LoadSprite::GetHandymanPic(row->res_id());
	Show();
	TalkingDataMoudle::GameMonitorByKeyValuePair("科技迷城", "进入科学家培养", Split(row->name(), "#")[0]);
}

void HandymanStudyPanel::Show() {
	enum : int { TimesLeft = 2036 };
	for (int course = HandymanAbilities::FirstScience; course <= HandymanAbilities::LastScience; course++) {
		NodeRef cell = At(Format("List/{0}", course));
		cell->At("Image")->Show(course == ClickCoursesID);
		cell->Find<Text>("Text")->text = HandyManModule::GetAttribDesc(course) + Word(Words::Colon) +
		                                 AsText(HandyManModule::GetHandyManAttrib(*ThisHandyman, course));
	}
	Find<CostLine>("Material")->Show(HandymanRoster::Manual);
	int left = HandyManModule::StudyTimesLeft(*ThisHandyman);
	SetText("Times", Word(TimesLeft) + AsText(left));
	ShowAsReady(At("True"), left > 0);
}

void HandymanStudyPanel::OnClickTrueBtn() {
	// A number other than 0 is the text that says why not; then nothing has to be redrawn.
	if (int refusal = HandyManModule::Study(*ThisHandyman, ClickCoursesID)) return Toast(refusal);
	Show();
	if (HandymanListPanel::Me) HandymanListPanel::Me->InitRight();
}
