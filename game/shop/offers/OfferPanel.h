#pragma once

#include "engine/base/Global.h"
#include "engine/ui/Panel.h"
#include "game/shop/offers/Recommend.h"

class Carousel;

/// Base of the screens that sell the packs of an offer. They fly out of their button on the main screen and back into
/// it, ask before they take anything, and keep out of sight while anything else wants the player.
class OfferPanel : public Panel {
public:
	bool isAutoShow = false; ///< it opened by itself

	void Created() override;
	void Frame() override;

	void OnClose();

protected:
	using Pack = std::shared_ptr<recommendPack>;
	enum class Moment { Shown, Tapped, Bought };
	enum OfferType { Timed, Fixed, AtLogin }; ///< as the main screen counts its buttons

	/// Takes the packs of one of the service's offers and flies in. Without any the screen and its button go.
	bool Begin(OfferType type, const Records<recommendUnit> &units);
	void FlyIn(NodeRef icon);
	void Close();

	/// Shows the packs on the carousel; with covers for those that have one, or without.
	void ShowCards(bool withCovers);
	void RefillCards();
	void OnClickBuy(Pack pack);
	void ShowReward(const recommendPack &pack) const;
	/// To an end in milliseconds of the service.
	static std::string Countdown(double end, bool withZeroDays);

	void HideQuestion();
	/// The player has said yes. The question stays until the pack has come, so that he can try again.
	virtual void Confirm(const recommendPack &pack);
	/// One of the screen's packs was delivered. As it stands, the pack counts as bought and the cards say so.
	virtual void PurchaseSuccess(Pack pack);
	virtual void Report(Moment moment, const recommendPack &pack) const;

	Records<recommendPack> recommendPackList;
	bool givesWay = true, flies = true;
	int leastCells = 0;     ///< on a card; empty ones fill up
	const char *event = ""; ///< of the reports

private:
	void FillPage(NodeRef page, Pack pack, bool isFront);
	void OnClickConfirmBuy();
	void OnDelivered(int type, int id);
	bool IsCovered() const;
	Task Fly(bool isComing);

	static Global<Ref<OfferPanel>> waiting; ///< the one that gives way
	Ref<Carousel> carousel;
	Pack currentRecommendPack; ///< that the question is about
	Vec3 iconPosition;
	bool hasCovers = false, isFlying = false, hasBegun = false;
};
