/*
 * Lists roles or looks for the open tab, shows the chosen one in a preview, and sells it for money
 * or by a second way that depends on the look. ListGoods picks an entry and calls ShowChosen,
 * which fills the detail pane and decides which of the two buttons appear. The second button leads
 * to an achievement, to the wheel, or to a question whose answer spends gold or diamonds. A look
 * got for gold or diamonds goes into OtherWayshopInfoList of the present game, while a money
 * purchase goes through ShopPanel. IsHaveSameShop joins the two sides, as both buttons ask it
 * before they act.
 */
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/shop/Goods.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/ShoppingInformation.h"
#include "game/shop/cards/TurntablePanel.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/LookPreview.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/shop/mall/Stock.h"
#include "game/shop/mall/pages/MallPage.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/achievement_start_game_def.h"
#include "tables/system_mall_appear_def.h"
#include "tables/system_mall_function_def.h"

using namespace ShopRecords;

namespace {

enum {
	ForGold = 6316,
	ForDiamonds = 6317,
	EarnIt = 709,
	ThisGameOnly = 710,
	ByAchievement = 711,
	Achievement = 712,
	ComesByItself = 713,
	BuyAgain = 714,
	NothingExtra = 715,
	OnTheWheel = 2721,
	SeeTheWheel = 2722,
	Owned = 6304,
	ChangeInTheBag = 20821,
	ChangeUnderStory = 20822
};
// Compared with access_type of a look, so the values must keep matching the table. Anything above
// Diamonds counts as the wheel. The access column changes its meaning with it: an achievement id
// for Earned, a price for Gold and Diamonds.
enum Access { MoneyOnly, Earned, Gold, Diamonds };

using Look = CSV::system_mall_appear_def;

/// In the present game alone: for gold or diamonds, or a frame from the wheel's exchange.
bool IsHaveSameShop(int id) {
	if (PurchaseDropModule::IsHaveSameShopByOtherWay(ShopType::Appearance, id)) return true;
	auto goods = Goods::Find(ShopType::Appearance, id);
	auto contents = goods ? goods->Contents() : std::vector<Goods::Part>();
	// Only the first part of the goods is looked at, and only a head frame can be owned through
	// HeadframeList.
	return !contents.empty() && contents[0].type == PropType::HeadFrame &&
	       Util::ArrayContain(GameShop().HeadframeList, contents[0].id);
}

/// For gold or diamonds a look belongs to the present game alone.
void UpdateOtherWayBuyState(const Look &look) {
	// The drop hands over the contents, the list entry remembers the look for this game, and the
	// last call announces the delivery.
	DropModule::OtherWayBuyDrop(DropModule::AnalysisDrop(look.drop_id(), 1, 0));
	GameShop().OtherWayshopInfoList.push_back(
	    std::make_shared<ShoppingInformation>(ShoppingInformation{ShopType::Appearance, look.id()}));
	PurchaseDropModule::TellDelivered(ShopType::Appearance, look.id());
}

// Runs once the player has agreed. Gold is taken here, the look unlocked and the game saved at
// once; for diamonds the unlocking is handed to PayDiamonds as a callback.
void OnClickOtherWayBuyTrue(const Look &look, const Purchase &price) {
	// Holding the look by reference works because it is a row of the table, not a local of the
	// caller.
	auto unlock = [&look] { UpdateOtherWayBuyState(look); };
	// The funds were checked before the question too, but they may have changed while it was open.
	if (!price.CheckFunds(false)) return;
	if (price.priceType == PriceType::Diamonds) return Purchase::PayDiamonds(price.price, "钻石临时购买商品", unlock);
	BackpackModule::DeleteProp(price.item, price.price);
	unlock();
	PurchaseDropModule::SaveNow();
}

/// Roles and looks, with a preview. A look may also be had without money.
class AppearancePage : public MallPage {
public:
	void Created() override {
		OnClick("Detail/Buy", &AppearancePage::OnClickBuySHAPE);
		OnClick("Detail/OtherWay", &AppearancePage::OnClickOtherWay);
		Uncovered::screens->Add(*this, [this] { ShowOtherWay(); }); // the wheel may have brought it
	}

	void Refresh() override {
		constexpr int Roles = 2, HomeStyles = 3;
		std::vector<int> ids;
		if (Type() == ShopType::Function) {
			// Roles share their table with other function goods, so both the mall type and the
			// display flag are tested.
			for (const auto &row : CSV::system_mall_function_def::ms_table)
				if (row.mall_type() == Roles && row.is_disp() == 1) ids.push_back(row.id());
		} else {
			for (const Look &row : Look::ms_table)
				if (row.goods_type() == subTab) ids.push_back(row.id());
		}
		// This creates the entries, so it has to come before EntryOf is used to hide prices.
		ListGoods(Type(), ids);
		// A look priced below 1 is not sold for money, so its entry shows no price. Roles keep
		// theirs.
		for (int id : ids)
			if (Type() == ShopType::Appearance && Look::Get(id)->price() < 1) EntryOf(id)->At("Price")->Show(false);
		At("AboutLooks")->Show(Type() == ShopType::Appearance);
		// Sub-tabs 1 and 2 point to the bag, those from 3 on to the story.
		SetText("AboutLooks", Word(subTab < HomeStyles ? ChangeInTheBag : ChangeUnderStory));
	}

	bool OffersRecovery() const override { return true; }

private:
	int Type() const { return tab == ShopPanel::Functions ? ShopType::Function : ShopType::Appearance; }
	// Null on the roles tab, which the other methods use to tell a role from a look.
	const Look *ChosenLook() const { return Type() == ShopType::Appearance ? Look::Find(chosen) : nullptr; }

	void ShowChosen() override {
		auto goods = chosen ? Goods::Find(Type(), chosen) : std::nullopt;
		auto contents = goods ? goods->Contents() : std::vector<Goods::Part>();
		// With nothing chosen, or goods without contents, the whole pane is hidden and its old
		// texts are left alone.
		At("Detail")->Show(!contents.empty());
		if (contents.empty()) return;
		const Look *look = ChosenLook();
		auto preview = Find<LookPreview>("Detail/Preview");
		preview->Show(contents[0].type, contents[0].id);
		if (look) preview->Describe(look->name(), look->desc(), look->function_desc());
		if (auto *role = look ? nullptr : CSV::system_mall_function_def::Find(chosen))
			preview->Describe(role->name(), role->desc(), role->function_desc());
		// Roles have no access type and are treated as sold for money alone.
		int access = look ? look->access_type() : MoneyOnly;
		At("Detail/Buy")->Show(goods->price > 0);
		// Goods without a price are not asked for their stock, so a look that is only earned or
		// won does not read as bought here.
		bool isBought = goods->price > 0 && Stock::Of(*goods).IsOut();
		SetText("Detail/Buy/Text", isBought ? Word(Owned) : Purchase::Of(Type(), chosen)->PriceText());
		ShowAsReady(At("Detail/Buy"), !isBought);
		// Once the look is bought for money, the second way is of no more use and disappears.
		At("Detail/OtherWay")->Show(access != MoneyOnly && !isBought);
		if (access == MoneyOnly) return;
		// The lambda keeps a pointer to the table row, so the text can be worked out again without
		// the page.
		Uncovered::Keep(Find<Text>("Detail/OtherWay/Text"), [look] { return OtherWayText(*look); });
		ShowOtherWay();
	}

	void ShowOtherWay() {
		if (const Look *look = ChosenLook()) ShowAsReady(At("Detail/OtherWay"), !IsHaveSameShop(look->id()));
	}

	// The price turns red when the player has too little: at an access of 500 and 300 gold in the
	// bag, the gold text comes out red. A look already had in this game says so instead, whatever
	// it costs.
	static std::string OtherWayText(const Look &look) {
		if (IsHaveSameShop(look.id())) return Word(Owned);
		int access = look.access_type();
		bool isDear = (access == Gold && BackpackModule::GetPropNum(Items::Gold) < look.access()) ||
		              (access == Diamonds && BackpackModule::GetPropNum(Items::Diamond) < look.access());
		std::string text = Format(Word(access == Earned     ? EarnIt
		                               : access == Gold     ? ForGold
		                               : access == Diamonds ? ForDiamonds
		                                                    : OnTheWheel),
		                          look.access());
		return isDear ? InRed(text) : text;
	}

	void OnClickBuySHAPE() {
		auto goods = Goods::Find(Type(), chosen);
		if (!goods || !Stock::Of(*goods).Check(1)) return;
		// The purchase is copied into the callback, so choosing other goods while the question is
		// open does not change what is bought.
		auto confirm = [purchase = *Purchase::Of(Type(), chosen)] { ShopPanel::InitConfirmedUI(purchase); };
		// A look had for this game alone can still be bought for money, but the player is told
		// first and has to agree.
		if (ChosenLook() && IsHaveSameShop(chosen))
			Ask(Word(Words::Note), Word(BuyAgain) + "\n" + Word(NothingExtra), confirm);
		else
			confirm();
	}

	void OnClickOtherWay() {
		const Look *look = ChosenLook();
		if (!look) return;
		// Comes before the ownership test, so the achievement can be read even when the look is
		// already there.
		if (look->access_type() == Earned) return InitAchievementUI(look->access());
		if (IsHaveSameShop(chosen) || Stock::Of(*Goods::Find(Type(), chosen)).IsOut()) return Toast(Words::BoughtAll);
		if (look->access_type() > Diamonds)
			return Ask(Word(Words::WhereToFindIt), Word(SeeTheWheel), [] {
				Open<DayAndWeekTaskPanel>();
				Open<TurntablePanel>();
			});
		bool isGold = look->access_type() == Gold;
		// Built by hand because the price is that of the second way, from the access column, and
		// not the one in money that Purchase::Of gives.
		Purchase price{Type(),
		               chosen,
		               1,
		               DescFormat::GetDesc(look->name()),
		               isGold ? PriceType::Gold : PriceType::Diamonds,
		               look->access(),
		               isGold ? Items::Gold : Items::Diamond};
		if (!price.CheckFunds()) return;
		Ask(Word(Words::Note), price.Question() + "\n\n" + InRed(Word(ThisGameOnly)),
		    [look, price] { OnClickOtherWayBuyTrue(*look, price); });
	}

	static void InitAchievementUI(int id) {
		// An unknown achievement id opens nothing.
		if (auto *row = CSV::achievement_start_game_def::Get(id))
			Tell(Word(ByAchievement), Format("{0}{1}\n{2}\n\n{3}", Word(Achievement), DescFormat::GetDesc(row->name()),
			                                 DescFormat::GetDesc(row->desc()), Word(ComesByItself)));
	}
};

} // namespace

COMPONENT_NAME(AppearancePage)
