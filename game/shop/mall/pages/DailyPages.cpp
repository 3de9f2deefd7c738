// The mall's pages that give diamonds every day: the VIP card and the piggy bank.

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/DailyDiamonds.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/pages/MallPage.h"
#include "game/ui/Toast.h"
#include "tables/diamond_save_def.h"
#include "tables/system_vip_function_def.h"

using namespace ShopRecords;

namespace {

std::string Lines(CSV::Texts texts, std::string_view separator, int from = 0) {
	std::vector<std::string> lines;
	for (int i = from; i < texts.size(); i++) lines.push_back(DescFormat::GetDesc(texts[i]));
	return Join(lines, separator);
}

std::function<void()> Refreshing(MallPage *page) {
	return [self = Ref(page)] {
		if (self) self->Refresh();
	};
}

class VIPPage : public MallPage {
public:
	void Created() override {
		OnClick("Claim", [this] { VIPGift::Claim(Refreshing(this)); });
		OnClick("Buy", [] {
			if (auto card = Purchase::Of(ShopType::VIP, VIPGift::Card)) ShopPanel::Confirm(*card);
		});
	}

	/// The gift comes back at midnight.
	void Frame() override {
		constexpr int HadToday = 1354, Today = 1355;
		auto *card = CSV::system_vip_function_def::Find(VIPGift::Card);
		if (card)
			SetText("Gift", VIPGift::IsDue() ? Format("{0} {1}", Word(Today), card->diamond_drop()) + Word(DiamondUnit)
			                                 : Word(HadToday));
	}

	void Refresh() override {
		auto *card = CSV::system_vip_function_def::Get(VIPGift::Card);
		if (!card) return;
		int block = 1;
		for (CSV::Texts texts : {card->desc1(), card->desc2(), card->desc3(), card->desc4()}) {
			NodeRef box = At(AsText(block++));
			Put(box, "Title", texts.empty() ? "" : DescFormat::GetDesc(texts[0]));
			Put(box, "Text", Lines(texts, "\n", 1));
		}
		bool isOwned = Account().Vip.IsBuyVIP;
		SetText("Name", DescFormat::GetDesc(card->name()));
		SetText("Buy/Text", Purchase::Of(ShopType::VIP, VIPGift::Card)->PriceText());
		At("Buy")->Show(!isOwned);
		for (const char *part : {"Owned", "Claim", "Gift"}) At(part)->Show(isOwned);
	}

private:
	static constexpr int DiamondUnit = 447;
};

class PiggyBankPage : public MallPage {
public:
	void Created() override {
		OnClick("Save", [this] { PiggyBank::Deposit(Refreshing(this)); });
		OnClick("TakeOut", [this] { PiggyBank::TakeOut(Refreshing(this)); });
		OnClick("Claim", [this] { PiggyBank::ClaimInterest(Refreshing(this)); });
		OnClick("LvUp", OfferUpgrade);
	}

	void Refresh() override {
		auto *rules = CSV::diamond_save_def::Get(1);
		if (!rules) return;
		int saved = Device().SaveDiamondNum;
		Put(node, "Picture", LoadSprite::GetCommen(IsUpgraded() ? "PiggyBank_LV2" : "PiggyBank_LV1"));
		SetText("Num", Format("{0}/{1}", saved, PiggyBank::GetMaxSaveNum()));
		auto due = [&](int line) { return DescFormat::GetDesc(rules->tips_not_receive()[line]); };
		SetText("Hint", PiggyBank::IsInterestDue()
		                    ? Format("{0}\n{1}\n{2}{3}", due(0), due(1), PiggyBank::Interest(), due(2))
		                : saved > 0 ? Lines(rules->tips_is_receive(), "")
		                            : DescFormat::GetDesc(rules->tips_no_diamond()));
		At("Claim")->Show(PiggyBank::IsInterestDue());
		SetText("SaveHint", DescFormat::GetDesc(rules->tips_save_diamond()));
		SetText("LvUpHint", IsUpgraded() ? Word(UpgradedAlready)
		                                 : DescFormat::GetDesc(rules->tips_upgrade()) + "\n" +
		                                       DescFormat::GetDesc(rules->tips_price()));
	}

private:
	static constexpr int UpgradedAlready = 1073;
	static bool IsUpgraded() { return Account().functionAccess.IsBuyPiggyBankLvUp; }

	static void OfferUpgrade() {
		if (IsUpgraded()) return Toast(UpgradedAlready);
		auto *rules = CSV::diamond_save_def::Get(1);
		if (auto upgrade = Purchase::Of(ShopType::Function, PiggyBank::Upgrade); upgrade && rules)
			Ask(DescFormat::GetDesc(rules->title()), Lines(rules->tips_second_page(), "\n"),
			    [upgrade] { upgrade->Pay(); });
	}
};

} // namespace

COMPONENT_NAME(VIPPage)
COMPONENT_NAME(PiggyBankPage)
