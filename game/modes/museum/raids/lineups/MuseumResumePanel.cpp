/*
 * Lists the members who are worn, shows how far each has recovered, and asks before any of them is
 * healed for a price. ShowHurt builds the rows anew from Museum::Worn(), while
 * UpdateBuddyResumePanel only refreshes or removes rows that exist. Frame calls the latter about
 * once a second, and a heal comes back through Resumed to ShowHurt.
 */
#include "game/modes/museum/raids/lineups/MuseumResumePanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/modes/museum/Museum.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"

namespace Museum {

COMPONENT_NAME(MuseumResumePanel)

enum : int {
	AskFor = 2754,
	Heal = 2755,
	NobodyHurt = 2756,
	Title = 3411,
	AskForAll = 3456,
	ReviveAll = 3457,
	EverybodyIsWell = 3458
};

void MuseumResumePanel::Created() {
	SetText("Title", Word(Title));
	SetText("AllResume/Text", Word(ReviveAll));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("AllResume", [this] { OnClickAllResume(); });
	Uncovered::screens->Add(*this, [this] { ShowHurt(); });
}

void MuseumResumePanel::ShowHurt() {
	ClearHurt(NobodyHurt);
	ableResumePetList.clear();
	for (const Member &member : Museum::Worn()) {
		NodeRef item = AddHurt(member);
		item->Find<Text>("Resume/Text")->text = Word(Heal);
		ableResumePetList.push_back({member, item});
	}
	// Fills in bars, times and the button at once, so that new rows do not wait for the timer in
	// Frame.
	UpdateBuddyResumePanel();
}

void MuseumResumePanel::Frame() {
	// Steps add up until a whole second has gathered. The timer then restarts from 0, so with 1.02
	// the 0.02 is dropped.
	if ((updateBuddyResumeTimer += Clock::Step()) < 1) return;
	updateBuddyResumeTimer = 0;
	UpdateBuddyResumePanel();
}

void MuseumResumePanel::UpdateBuddyResumePanel() {
	Museum::UpdateStateValue();
	std::erase_if(ableResumePetList, [](const ResumeUnit &unit) {
		// The comma runs Remove() first and then returns true, so the row on screen and its unit
		// go together.
		if (!Museum::IsWorn(unit.member)) return unit.trans->Remove(), true;
		// The cast keeps the fraction: 45 of 60 gives 0.75, so the text says 75 and the bar is
		// filled to three quarters.
		float part = float(Museum::StateValue(unit.member)) / Museum::maxStatusValue;
		unit.trans->Find<Text>("HP/Value")->text = Format("{0} / 100", int(part * 100));
		unit.trans->Find<Image>("HP/Image")->fill.amount = part;
		unit.trans->Find<Text>("Time")->text = Museum::GetTimeString(unit.member);
		return false;
	});
	if (ableResumePetList.empty()) SetText("Null", Word(NobodyHurt));
	ShowAsReady(At("AllResume"), !ableResumePetList.empty());
}

void MuseumResumePanel::OnClickResume(const Member &member) {
	// The member may have recovered since the row was last refreshed.
	if (!Museum::IsWorn(member)) return;
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Title), Format(Word(AskFor), Museum::Price({member}), NameOf(member)),
		               [member] { Museum::Resume({member}, member ? "钻石恢复伙伴" : "钻石恢复角色", Resumed); });
}

void MuseumResumePanel::OnClickAllResume() {
	// The callback keeps a copy of this list, so it passes on the same members for whom the price
	// was reckoned.
	auto worn = Museum::Worn();
	if (worn.empty()) return Toast(EverybodyIsWell);
	int price = Museum::Price(worn);
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Title), Format(Word(AskForAll), price, price),
		               [worn] { Museum::Resume(worn, "钻石恢复全部单位", Resumed); });
}

void MuseumResumePanel::Resumed() {
	// The panel may be gone by the time this is called.
	if (Me) Me->ShowHurt();
}
}
