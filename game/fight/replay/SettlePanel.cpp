/*
 * Shows how a fight ended, as a victory with its spoils or as a defeat with its reason and links
 * to what may help, and closes the fight's screen together with itself. ShowWin and ShowLoss both
 * have ShowView fill the common texts, then add their own and let SetHeight fit the view. The
 * record `fought` supplies the reason of a defeat and the detailed report; without its data both
 * are left out.
 */
#include "game/fight/replay/SettlePanel.h"

#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/replay/FightReportPanel.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/items/OperationPlace.h"
#include "game/items/PropInfo.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/PlayerData.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/world/LinkJump.h"
#include "tables/jump_page_def.h"

namespace {

enum : int {
	Defeat = 23,
	FiguresTab = 2292,
	Leave = 2293,
	Cleared = 2294,
	SoClose = 2296,
	GetStronger = 2297,
	AfterDefeat = 2302,
	YouFall = 22,
	Back = 2305
};

void OnClickLink(const CSV::jump_page_def &link) {
	if (UnLcokCondition::ConditionIsFinish(link.unlock_type(), link.unlock_para1(), link.unlock_para2(),
	                                       link.unlock_para3(), link.unlock_type_is_all(), OperationPlace::Normal))
		LinkJump::InitJump(link.jump_page(), 0, 0);
	else
		Toast(DescFormat::GetDesc(link.unlock_desc()));
}

} // namespace

void SettlePanel::Created() {
	for (const char *path : {"Win/LookBtn", "Fail/LookBtn"}) Offer(path, FiguresTab, [this] { OnClickLookBtn(); });
	for (const char *path : {"Win/Ret", "Fail/Ret"}) OnClick(path, &SettlePanel::OnClose);
	Offer("Win/TrueBtn", Leave, [this] { OnClose(); });
	Offer("Fail/RetBtn", Back, [this] { OnClose(); });
}

void SettlePanel::Offer(std::string_view path, int word, std::function<void()> handler) {
	At(path)->Show(true);
	At(path)->Find<Text>("Text")->text = Word(word);
	Find<Button>(path)->click.Set(std::move(handler));
}

void SettlePanel::ShowView(const char *name, int title, int saying, int verdict, int heading,
                           const std::string &level) {
	// Both are hidden first, so a view from an earlier result does not stay behind the new one.
	for (const char *other : {"Win", "Fail"}) At(other)->Show(false);
	NodeRef view = At(name);
	view->Show(true);
	view->Find<Text>("Title/Text")->text = Word(title);
	view->Find<Text>("Title/Desc")->text = Word(saying);
	view->Find<Text>("Center/T1")->text = level.empty() ? "" : Word(verdict);
	view->Find<Text>("Center/T2")->text = Word(heading);
	view->Find<Text>("Center/Lv")->text = level;
	view->At("Center/Lv")->Show(!level.empty());   // or the verdict would stand beside the middle
	view->At("Center/Line")->Show(!level.empty()); // there is nothing above it
}

void SettlePanel::SetHeight(const std::string &name, bool hasMore) {
	constexpr float OfWords = 250;
	NodeRef view = At(name);
	// Only the first call stores a height, before anything has been shrunk. A view of 600 that was
	// cut to 250 finds its 600 again, because try_emplace leaves an existing entry as it is.
	float whole = wholeHeights.try_emplace(name, view->Size().y).first->second;
	view->SetSize({view->Size().x, hasMore ? whole : OfWords});
	if (!hasMore) view->At("Center/Line")->Show(false);
}

void SettlePanel::ShowWin(const std::string &level, const Records<PropInfo> &rewards) {
	ShowView("Win", Words::Victory, Words::AfterVictory, Cleared, Words::Spoils, level);
	// These two texts speak of spoils, so they go when there are none.
	for (const char *promise : {"Title/Desc", "Center/T2"}) At(Format("Win/{0}", promise))->Show(!rewards.empty());
	Find<RewardList>("Win/Center/Rewards")->Show(rewards);
	SetHeight("Win", !rewards.empty() || mayBringMore); // or the buttons would move away from the finger
}

std::string SettlePanel::RoundsAreOver(const NewFightData &data) {
	constexpr int TheyStillStand = 12240; // a text
	// Somebody who only hangs on at the brink is beaten before that.
	const FightSimulation *fight = NewFightPanel::Me ? NewFightPanel::Me->fight.get() : nullptr;
	// The count passes the limit only when no side has won within it. If the limit were 20, 21
	// would count as run out, while 20 may still be a fight decided in its last round.
	bool stands = false, hadAllRounds = fight && fight->RoundNum > FightSimulation::MostRounds;
	ForUnits(data.HeroSquareDic, [&](const FightUnit &unit) { stands |= unit.Hp > 0; });
	return stands && hadAllRounds ? Format(Word(TheyStillStand), FightSimulation::MostRounds) : "";
}

void SettlePanel::ShowLoss(const std::string &level, Links links) {
	ShowView("Fail", Defeat, AfterDefeat, SoClose, GetStronger, level);
	std::string reason = fought.data ? RoundsAreOver(*fought.data) : "";
	bool isFallen = PlayerData::GetHero()->Hp <= 0;
	// The rounds come first: if companions still stand at the limit, that is the reason given,
	// even when the hero himself is down.
	if (!reason.empty())
		SetText("Fail/Title/Desc", reason);
	else if (isFallen)
		SetText("Fail/Title/Desc", Word(YouFall));
	SetHeight("Fail", !isFallen);
	if (isFallen) // nothing helps him before he has got up, which the next screen offers
		return SetText("Fail/Center/T2", "");
	int count = 0;
	for (const auto &link : CSV::jump_page_def::ms_table) {
		// Rows of other pages are passed over without being counted, so the places fill from
		// Links/1 without gaps, up to `most`.
		if (link.apply_page() != links.page || count == links.most) continue;
		std::string path = Format("Fail/Center/Links/{0}", ++count);
		At(path)->Show(true);
		SetText(path + "/Text", DescFormat::GetDesc(link.desc()));
		SetText(path + "/Go", Word(Words::GoThere));
		// The row is captured by reference, which holds because it belongs to the static table and
		// not to this loop.
		Find<Button>(path)->click.Set([&link] { OnClickLink(link); });
	}
}

void SettlePanel::OnClickLookBtn() {
	if (!fought.data) return;
	if (auto report = Open<FightReportPanel>()) report->Init(fought.result, fought.layer, fought.data, fought.type);
}

void SettlePanel::CloseWithFight() {
	// The settlement goes first, then the fight's screen, which is found by its name.
	LoadPanel::ClosePanel(node);
	LoadPanel::ClosePanel("NewFightPanel");
}

void SettlePanel::OnClose() { CloseWithFight(); }
