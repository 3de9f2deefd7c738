/*
 * Shows the sign-in gifts as a row of days and lets the player take the next one. The state hangs
 * on currentSignInID, the last gift taken, and on whether a sign-in is due. InitReward rebuilds
 * the list from both at the start, on a new date and after a gift; the scroll position is set
 * once, a frame after the items exist.
 */
#include "game/modes/museum/rewards/MuseumSignInPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/modes/museum/Museum.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/museum_signin_reward.h"

namespace Museum {

COMPONENT_NAME(MuseumSignInPanel)
SCREEN(MuseumSignInPanel, .taps = Screen::Guided, .parts = {{"Ret", Screen::Free}, {"Help", Screen::Free}})

void MuseumSignInPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Help", [] {
		constexpr int HowItWorks = 3141;
		if (auto hint = Open<SmallHintPanel>())
			hint->Init_2(Word(Words::Note), Word(HowItWorks), Word(Words::Confirm), "", {});
	});
	// A new date can make the next gift due while the panel is open.
	UpdateChains::dateChanged->Add(*this, [this] { InitReward(); });
	InitReward();
}

/// The next reward is in view from the start: seven stand side by side, the first or the last of them.
Task MuseumSignInPanel::ShowNext() {
	constexpr int SecondWeek = 8;
	co_await NextFrame(); // the list has its length now
	// With 6 taken the next is 7 and the list stays at the left; with 7 taken the next is 8 and it
	// goes to the right end.
	bool isLate = Museum::Instance->currentSignInID + 1 >= SecondWeek;
	Find<Scroll>("Scroll View")->SetPosition({isLate ? 1.0f : 0.0f, 1});
}

void MuseumSignInPanel::InitReward() {
	NodeRef list = Find<Scroll>("Scroll View")->Content();
	Util::RemoveChildren(list);
	int last = Museum::Instance->currentSignInID;
	for (const CSV::museum_signin_reward &row : CSV::museum_signin_reward::ms_table) {
		NodeRef item = Util::CloneObj(At("Item"), list);
		item->name = AsText(row.id());
		item->Find<Text>("Day")->text = AsText(row.id());
		item->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(row.item_type(), row.item_id(), -1);
		item->Find<Text>("Text")->text = AsText(row.item_num());
		// With 3 as the last taken and a sign-in due, 1 to 3 show as received and 4 as ready; from
		// 5 on neither mark is shown.
		item->At("Received")->Show(row.id() <= last);
		item->At("AbleReceive")->Show(row.id() == last + 1 && Museum::IsSignInDue());
		item->Find<Button>("")->click.Set([this, id = row.id()] { OnClickItem(id); });
	}
}

void MuseumSignInPanel::OnClickItem(int id) {
	enum { Got = 240, Taken = 2412, TakenToday = 3111 };
	auto &museum = *Museum::Instance;
	// The order picks the fitting message. With 3 taken, day 2 is already taken; day 4 or later
	// says so for today if none is due; if one is due, day 6 is not yet open and day 4 goes
	// through.
	if (id <= museum.currentSignInID) return Toast(Taken);
	if (!Museum::IsSignInDue()) return Toast(TakenToday);
	if (id != museum.currentSignInID + 1) return Toast(Words::NotYet);
	for (const PropInfo &prop : Museum::SignIn())
		Toast(Word(Got) + PropModule::GetPropName(prop.Type, prop.ID) + "*" + AsText(prop.Num));
	InitReward();
}

}
