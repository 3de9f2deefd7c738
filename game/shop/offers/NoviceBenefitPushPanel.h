#pragma once

#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/dialogs/Dialog.h"

/// Offers one pack that would help now, or several to choose from.
class NoviceBenefitPushPanel : public Dialog<NoviceBenefitPushPanel> {
public:
	/// The action runs after a purchase.
	void Init(NoviceBenefit::Pack pack, std::function<void()> callback);
	void InitVIP(NoviceBenefit::Pack pack, std::function<void()> callback);
	void Init(const std::string &TitleDesc, const std::string &HintDesc, Records<NoviceBenefitShopInfo> packs,
	          std::function<void()> callback);

	/// Asks whether to buy a pack's present goods, and does. `chosen` runs before they are paid.
	static void AskToBuy(NoviceBenefit::Pack pack, std::function<void()> chosen);
	/// Reports a purchase under that key, and tells the player of a card, which has no items to show.
	static void TellBought(const NoviceBenefitShopInfo &pack, std::string_view key);

	/// Lets a view shrink into the button from which packs are offered, and then closes its panel.
	static Task FlyTo(NodeRef view, Vec3 gift, std::string panel);

	void Created() override;

private:
	bool BeginSingle(NoviceBenefit::Pack pack, std::function<void()> callback, bool isVIP);
	void AddRow(NoviceBenefit::Pack pack);
	void ShowHooks();
	void Buy(NoviceBenefit::Pack pack);
	void PurchaseSuccess(int type, int id);
	void OnClose();

	NoviceBenefit::Pack noviceBenefitShopInfo; ///< on show alone, or last chosen from the list
	std::function<void()> BuyCallBack;
	TaskRef leaving;
};
