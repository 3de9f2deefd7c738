#pragma once

#include "game/shop/mall/ShopView.h"
#include "game/ui/dialogs/Dialog.h"

/// A choice among the rare things of a pool.
class RareChoice : public ShopView {
public:
	void Created() override;

protected:
	void List(int pool);
	void ShowMarks();
	/// The tapped entry takes the place of the chosen one.
	virtual void OnClickItem(int index) { chosen = {index}; }
	virtual void OnClickTrue() = 0;
	virtual int Wanted() const { return 1; }
	bool IsComplete() const { return int(chosen.size()) >= Wanted(); }

	std::vector<int> chosen;
};

/// Trades a token for a rare pet.
class ExchangePetPanel : public Dialog<ExchangePetPanel, RareChoice> {
public:
	void Created() override;

private:
	void OnClickTrue() override;
};

/// What the player hopes for: four pets of the pet pool, or the one boosted thing of another.
class WishListPanel : public Dialog<WishListPanel, RareChoice> {
public:
	void Created() override;
	void Init(int poolID);

private:
	void OnClickItem(int index) override;
	void OnClickTrue() override;
	int Wanted() const override;

	int pool = 0;
};
