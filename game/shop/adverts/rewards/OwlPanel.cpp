/*
 * Shows up to three gifts from the owl's bag, of which the player chooses one to get for an
 * advert. Created fills the places and marks the chosen one; Choose moves the mark, and
 * OnClickViewAd copies the chosen gift into the shared advert info. Sending the owl away has its
 * own question in DriveUI, and confirming it closes the panel.
 */
#include "game/shop/adverts/rewards/OwlPanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/ui/Screen.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/advertisement_owl_drop.h"

COMPONENT_NAME(OwlPanel)
SCREEN(OwlPanel, .parts = {{"ViewAd", Screen::Guided}, {"Ret", Screen::Guided}})

static constexpr int Places = 3;

/// Null when the bag has no such place.
static const CSV::advertisement_owl_drop *GiftAt(int place) {
	// Places count from 1 and the bag from 0, so place 3 reads bag[2]. An id without a row in the
	// table gives null as well.
	const std::vector<int> &bag = AdvertisementModule::Info().OwlBagList;
	return place <= int(bag.size()) ? CSV::advertisement_owl_drop::Get(bag[place - 1]) : nullptr;
}

void OwlPanel::Created() {
	AdvertOffer::Created();
	OnClick("Drive", [this] { At("DriveUI")->Show(true); });
	OnClick("DriveUI/False", [this] { At("DriveUI")->Show(false); });
	OnClick("DriveUI/True", [this] {
		AdvertisementModule::SendOwlAway(true);
		OnClose();
	});
	At("Drive")->Show(AdvertisementModule::CanDriveOwl());
	// Whether the owl may be driven off can change with the date, so an open panel asks again.
	UpdateChains::dateChanged->Add(*this, [this] { At("Drive")->Show(AdvertisementModule::CanDriveOwl()); });
	for (int place = 1; place <= Places; place++) ShowGift(place);
	Choose(ClickIndex);
}

void OwlPanel::ShowGift(int place) {
	NodeRef cell = At("Reward")->At(AsText(place));
	auto *gift = GiftAt(place);
	// A place without a gift is hidden and gets no click handlers.
	cell->Show(gift != nullptr);
	if (!gift) return;
	int type = gift->drop_item_type(), id = gift->drop_item_id(), count = gift->drop_item_quantity();
	cell->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(type, id);
	cell->Find<Text>("Name")->text = PropModule::GetPropName(type, id);
	cell->Find<Text>("Num")->text = AsText(count);
	cell->Find<Button>("")->click.Add([this, place] { Choose(place); });
	cell->Find<Button>("Icon")->click.Add([=] { PropInfoPanel::Show(type, id, count); });
}

void OwlPanel::Choose(int chosen) {
	ClickIndex = chosen;
	for (int place = 1; place <= Places; place++)
		At("Reward")->Find<Image>(AsText(place))->sprite =
		    LoadSprite::GetCommen(place == chosen ? "OwlAdClick_2" : "OwlAdClick_1");
}

void OwlPanel::OnClickViewAd() {
	auto *gift = GiftAt(ClickIndex);
	// With an empty place chosen nothing is asked and the panel stays open.
	if (!gift) return;
	AdvertisementInfo &info = AdvertisementModule::Info();
	// The gift itself is noted, not its place, so the reward does not hang on what the bag holds
	// later.
	info.RewardType = gift->drop_item_type();
	info.RewardID = gift->drop_item_id();
	info.RewardNum = gift->drop_item_quantity();
	AdvertisementHintPanel::Ask(AdvertisementType::猫头鹰);
	OnClose();
}
