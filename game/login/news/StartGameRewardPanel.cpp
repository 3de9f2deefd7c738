/*
 * Shows the goods of one table row either as an invitation or as a reward to claim; Init decides
 * which, and has to run before the button means anything. An invitation sends the player to the
 * game centre and stays open until Frame sees that he has come from there. A claim puts the goods
 * into a parcel and notes the day, and from that day IsTaken tells the texts and the button
 * whether there is still something to get.
 */
#include "game/login/news/StartGameRewardPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/login/Asking.h"
#include "game/login/channels/Channels.h"
#include "game/save/FileSaveData.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/Screen.h"
#include "tables/place_activity.h"

COMPONENT_NAME(StartGameRewardPanel)
SCREEN(StartGameRewardPanel, .under = "GameHintPanel")

namespace {

enum { MoreTomorrow = 1379, CameFromCentre = 1380 };

// Null when the table has no such row. Init then closes the panel, and ShowRewards relies on that
// check.
const CSV::place_activity *Privilege() { return CSV::place_activity::Get(1); }

void Claim() {
	auto *row = Privilege();
	// Asked again at the moment of the claim, so that a second press on the same day brings
	// nothing.
	if (!row || StartGameRewardPanel::IsTaken()) return;
	DropModule::AddDropProp(row->drop_type(), row->drop_id(), row->drop_quantity(), 1, true, DropPropWay::其他);
	// The day is set after the goods and before the save, so that the save finds both.
	System().GetStartRewardTime = TimeFormat::GetNowDay();
	PurchaseDropModule::SaveNow(); // the device notes the day, and the game has the parcel
}

} // namespace

// A claim made yesterday gives 1, and the next reward is open.
bool StartGameRewardPanel::IsTaken() { return TimeFormat::DaysSince(System().GetStartRewardTime) == 0; }

void StartGameRewardPanel::Created() {
	OnClick("True", &StartGameRewardPanel::OnClickTrue);
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

void StartGameRewardPanel::Init(int type) {
	auto *row = Privilege();
	if (!row) return LoadPanel::ClosePanel(node);
	auto text = [](std::string_view desc) { return DescFormat::GetDesc(desc); };
	isInvitation = type == 0;
	// With type 0 the panel waits if the game was not started from the centre; if it was, and
	// today's reward is still open, it is due. With type 2 it is neither, and the button claims.
	isWaiting = isInvitation && !System().IsStartFromGameCenter;
	bool isDue = isInvitation && !isWaiting && !IsTaken(); // he has come from there, and only has to go on
	// The type is also the index into the titles, so the row needs a title at that place.
	SetText("Title", text(row->title()[type]));
	SetText("Desc", isDue          ? Word(CameFromCentre)
	                : isInvitation ? text(row->desc2()) + "\n" + InRed(text(row->desc3()))
	                               : text(row->desc4()) + "\n" + text(row->desc2()));
	SetText("Desc2", isInvitation ? text(row->desc1()) : "");
	SetText("True/Text", Word(!isInvitation ? Words::Claim
	                          : IsTaken()   ? Words::Claimed
	                          : isDue       ? Words::OK
	                                        : Words::GoThere));
	SetText("Reward/Hint", isInvitation && IsTaken() ? Word(MoreTomorrow) : "");
	ShowRewards();
	// With a guide open, the panel takes over the guide's order.
	if (NodeRef guide = LoadPanel::GetPanelTrans("GuidePanel")) node->SetOrder(guide->Order());
}

void StartGameRewardPanel::ShowRewards() {
	auto *row = Privilege();
	NodeRef slots = At("Reward/Slots");
	// Without this a second Init would list the goods twice.
	Util::RemoveChildren(slots);
	for (int i = 0; i < row->drop_type().size(); i++) {
		// The three columns belong together by index: entry i of each describes one item, and the
		// types set the number of slots.
		int type = row->drop_type()[i], id = row->drop_id()[i], count = row->drop_quantity()[i];
		NodeRef slot = At("Reward/Item")->Clone(slots);
		slot->name = AsText(i);
		slot->Show(true);
		slot->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(type, id);
		slot->Find<Text>("Image/Text")->text = AsText(count);
		slot->Find<Text>("Text")->text = PropModule::GetPropName(type, id);
		// Copies are captured, because the click comes long after the loop has ended.
		slot->Get<Button>()->click.Add([=] { PropInfoPanel::Show(type, id, count); });
	}
}

void StartGameRewardPanel::OnClickTrue() {
	// The panel is left open here, so that Frame can notice the return. If today's reward is
	// taken, or there is no Android_Vivo, the button of an invitation just closes it.
	if (isWaiting && !IsTaken() && Android_Vivo::Me) return Android_Vivo::Me->JumpToVivoGameCenter();
	if (!isInvitation) Claim();
	LoadPanel::ClosePanel(node);
}

void StartGameRewardPanel::Frame() {
	// Only a waiting invitation reacts. One opened after a start from the centre has said so in
	// its own text already.
	if (!isWaiting || !System().IsStartFromGameCenter) return;
	Asking::Tell(Word(Words::Note), Word(CameFromCentre));
	LoadPanel::ClosePanel(node);
}
