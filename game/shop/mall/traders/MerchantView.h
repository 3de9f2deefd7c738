/*
 * Declares the view for trading with one Merchant, which Init must provide before there is
 * anything to show or exchange.
 */
#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/shop/mall/traders/Merchant.h"

/// What a trader gives for materials. Layouts place it with <trader>.
class MerchantView : public ShopView {
public:
	void Created() override;
	void Frame() override;
	void Init(std::string title, Merchant trader);

protected:
	// Called after a successful exchange, before the view is refreshed.
	virtual void Exchanged(const Merchant::Row &) {}

private:
	void OnClickPropItem(const Merchant::Row &offer);
	void InitLeft();
	void CloneItem(const Merchant::Row &offer);
	void Refresh();
	void InitMaterial(int times);
	void LinkMonthCardState();
	void WeekCountdown();
	std::string LimitText() const;
	void OnClickEx();
	void OnClickReset();
	void OnClickLinkMonthCard();

	Merchant merchant;
	// Null until a trader with offers was given; points to a table row.
	const Merchant::Row *chosen = nullptr;
	bool hadCard = false;
};
