// The mall's pages that give diamonds every day: the VIP card and the piggy bank.

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropType.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/DailyDiamonds.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/pages/MallPage.h"
#include "game/shop/offers/selling/Privileges.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"
#include "game/units/HeroInfo.h"
#include "tables/diamond_save_def.h"
#include "tables/system_vip_function_def.h"

using namespace ShopRecords;

namespace {

// Formats the texts from index from onwards and joins them. With three texts and from 1, the
// second and third are joined; a start past the end gives an empty string.
std::string Lines(CSV::Texts texts, std::string_view separator, int from = 0) {
	std::vector<std::string> lines;
	for (int i = from; i < texts.size(); i++) lines.push_back(DescFormat::GetDesc(texts[i]));
	return Join(lines, separator);
}

// The callback may run after the page has closed, so it holds a Ref and tests it instead of
// keeping the bare pointer.
std::function<void()> Refreshing(MallPage *page) {
	return [self = Ref(page)] {
		if (self) self->Refresh();
	};
}

// Sells the VIP card and hands out its daily gift. What is shown depends on two things: whether
// the account owns the card and whether the gift is due.
class VIPPage : public MallPage {
public:
	void Created() override {
		OnClick("Claim", [this] { VIPGift::Claim(Refreshing(this)); });
		OnClick("Buy", [] {
			// Without a purchase for the card the click does nothing.
			if (auto card = Purchase::Of(ShopType::VIP, VIPGift::Card)) ShopPanel::InitConfirmedUI(*card);
		});
	}

	/// The gift comes back at midnight.
	void Frame() override {
		// wasDue is what ShowGift last drew, so the page is rebuilt when the state turns and not
		// on every frame.
		if (wasDue != VIPGift::IsDue()) Refresh();
	}

	void Refresh() override {
		auto *card = CSV::system_vip_function_def::Get(VIPGift::Card);
		if (!card) return;
		// The four description lists go into the boxes named 1 to 4, in this order.
		int block = 1;
		for (CSV::Texts texts : {card->desc1(), card->desc2(), card->desc3(), card->desc4()}) {
			NodeRef box = At(AsText(block++));
			// The first text of a list is the heading and the rest is the body, hence the start at
			// 1 below. An empty list clears both.
			Put(box, "Title", texts.empty() ? "" : DescFormat::GetDesc(texts[0]));
			Put(box, "Text", Lines(texts, "\n", 1));
		}
		bool isOwned = Account().Vip.IsBuyVIP;
		SetText("Name", DescFormat::GetDesc(card->name()));
		SetText("Buy/Text", Purchase::Of(ShopType::VIP, VIPGift::Card)->PriceText());
		At("Buy")->Show(!isOwned);
		At("Owned")->Show(isOwned);
		SetText("Note", Word(PleaseNote) + Word(Words::Colon) + Word(InAllGames));
		ShowHeads();
		ShowGift(*card);
	}

private:
	enum { Today = 1355, PleaseNote = 2973, InAllGames = 2974 };

	/// Without the card's frame and with it.
	void ShowHeads() {
		// Both boxes get the head of the current hero; only the second one has the frame laid over
		// it.
		for (const char *head : {"3/Plain", "3/Framed"})
			Put(node, head, LoadSprite::GetRoleHeadSquare(PlayerData::GetHero()->ID));
		Put(node, "3/Framed/Frame", LoadSprite::GetMaterialSprite(PropType::HeadFrame, Privileges::Frame, -1));
	}

	void ShowGift(const CSV::system_vip_function_def &card) {
		// Stored before anything is drawn, so that Frame compares with the state the page really
		// shows.
		wasDue = VIPGift::IsDue();
		bool isOwned = Account().Vip.IsBuyVIP;
		SetText("Gift/Text", Word(Today));
		// Gift and button are for owners who have not claimed yet. Owners who have see the
		// HadToday text, and everyone else sees neither.
		for (const char *part : {"Gift", "Claim"}) At(part)->Show(isOwned && wasDue);
		SetText("HadToday", isOwned && !wasDue ? Word(Words::HadToday) : "");
		Goods gift{.parts = Goods{.drop = card.daily_drop_id()}.Contents()};
		// The diamonds have a column of their own and are not in the drop, so they are added by
		// hand, in front of what the drop contains.
		gift.parts.insert(gift.parts.begin(), {Items::Diamond.type, Items::Diamond.id, card.diamond_drop()});
		ShowContents("Gift/Contents", gift);
	}

	bool wasDue = false;
};

// Shows the diamonds saved and lets the player deposit, withdraw, claim interest and buy the
// upgrade. Deposits, withdrawals and claims pass Refreshing, so the page redraws when they report
// back.
class PiggyBankPage : public MallPage {
public:
	void Created() override {
		OnClick("Save", [this] { PiggyBank::Deposit(Refreshing(this)); });
		OnClick("TakeOut", [this] { OnClickTakeOut(); });
		OnClick("Claim", [this] { PiggyBank::ClaimInterest(Refreshing(this)); });
		OnClick("LvUp", OnClickLvUpPiggyBank);
	}

	void Refresh() override {
		auto *rules = CSV::diamond_save_def::Get(1);
		if (!rules) return;
		int saved = System().SaveDiamondNum;
		Put(node, "Picture", LoadSprite::GetCommen(IsUpgraded() ? "PiggyBank_LV2" : "PiggyBank_LV1"));
		SetText("Num", Format("{0}/{1}", saved, PiggyBank::GetMaxSaveNum()));
		// The hint for due interest comes in three pieces, with the amount set between the second
		// and the third.
		auto due = [&](int line) { return DescFormat::GetDesc(rules->tips_not_receive()[line]); };
		// Due interest comes first, then a bank that holds something, then the empty bank.
		SetText("Hint", PiggyBank::IsInterestDue()
		                    ? Format("{0}\n{1}\n{2}{3}", due(0), due(1), PiggyBank::Interest(), due(2))
		                : saved > 0 ? Lines(rules->tips_is_receive(), "")
		                            : DescFormat::GetDesc(rules->tips_no_diamond()));
		At("Claim")->Show(PiggyBank::IsInterestDue());
		SetText("SaveHint", DescFormat::GetDesc(rules->tips_save_diamond()));
		// A full bank takes no more and an empty one gives nothing back. At 400 of 1000 both
		// buttons look ready; at 1000 only TakeOut does.
		ShowAsReady(At("Save"), saved < PiggyBank::GetMaxSaveNum());
		ShowAsReady(At("TakeOut"), saved > 0);
		ShowAsReady(At("LvUp"), !IsUpgraded());
		SetText("LvUpHint", IsUpgraded() ? Word(UpgradedAlready)
		                                 : DescFormat::GetDesc(rules->tips_upgrade()) + "\n" +
		                                       DescFormat::GetDesc(rules->tips_price()));
	}

private:
	static constexpr int UpgradedAlready = 1073, InterestShrinks = 20720;
	static bool IsUpgraded() { return Account().functionAccess.IsBuyPiggyBankLvUp; }

	/// Today's interest goes by what lies in the bank when it is claimed.
	void OnClickTakeOut() {
		auto takeOut = [changed = Refreshing(this)] { PiggyBank::TakeOut(changed); };
		// The warning is shown only when there is interest to lose. If the amount is 0, the
		// diamonds come out without a question.
		bool isOwed = PiggyBank::IsInterestDue() && PiggyBank::Interest() > 0;
		isOwed ? Ask(Word(Words::Note), Word(InterestShrinks), takeOut) : takeOut();
	}

	static void OnClickLvUpPiggyBank() {
		// An upgraded bank answers with a toast, so the upgrade is not offered twice.
		if (IsUpgraded()) return Toast(UpgradedAlready);
		auto *rules = CSV::diamond_save_def::Get(1);
		// Both the purchase and the texts must exist before the question is asked. The purchase is
		// copied into the answer, which runs later.
		if (auto upgrade = Purchase::Of(ShopType::Function, PiggyBank::Upgrade); upgrade && rules)
			Ask(DescFormat::GetDesc(rules->title()), Lines(rules->tips_second_page(), "\n"),
			    [upgrade] { upgrade->Pay(); });
	}
};

} // namespace

COMPONENT_NAME(VIPPage)
COMPONENT_NAME(PiggyBankPage)
