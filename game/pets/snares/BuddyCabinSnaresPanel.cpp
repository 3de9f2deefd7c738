#include "game/pets/snares/BuddyCabinSnaresPanel.h"

#include "engine/ui/Image.h"
#include "game/app/GameCDManager.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/items/BackpackModule.h"
#include "game/pets/snares/BuddyCabinCapturePanel.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/pet_catch_def.h"

#include <algorithm>

COMPONENT_NAME(BuddyCabinSnaresPanel)

namespace {

enum : int { WaitIs = 1498, IsSet = 1509, NoneLeft = 12283 };
/// The snare that is sold in a pack, and that pack's row of novice_benefits_def.
constexpr int FeaturedSnare = 1007, FeaturedPack = 10;
constexpr const char *Cells = "Scroll View/Viewport/Content";

int CountOf(int snareID) { return BackpackModule::GetPropNum(PropType::Snare, snareID); }

/// What a player should know before he sets such a snare where he stands; 0 for nothing.
int WarningFor(int snareID) {
	constexpr int RarestStillLocked = 19020; // a text
	if (!SnareSlots::MayCatch(snareID)) return PetWords::AllStillLocked;
	return snareID == FeaturedSnare && SnareSlots::RarestIsLocked() ? RarestStillLocked : 0;
}

} // namespace

void BuddyCabinSnaresPanel::Created() {
	OnClick("True", &BuddyCabinSnaresPanel::onClickTrueBtn);
	OnClick("Ret", &BuddyCabinSnaresPanel::onClose);
}

void BuddyCabinSnaresPanel::Init(int ID) {
	SnaresBoxID = ID;
	InitLeft();
}

void BuddyCabinSnaresPanel::InitLeft() {
	Util::RemoveChildren(At(Cells));
	auto offered = SnareSlots::Offered();
	if (ClickIndex < 0 && !offered.empty()) {
		auto owned = std::ranges::find_if(offered, [](auto *snare) { return CountOf(snare->id()) > 0; });
		ClickIndex = (owned == offered.end() ? offered.front() : *owned)->id();
	}
	for (auto *snare : offered) {
		int id = snare->id();
		NodeRef cell = Util::CloneObj(At("Item"), At(Cells));
		cell->name = AsText(id);
		cell->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(PropType::Snare, id);
		cell->Find<Text>("Num")->text = AsText(CountOf(id));
		cell->At("Light")->Show(id == FeaturedSnare);
		cell->Find<Button>("")->click.Add([this, id] { Choose(id); });
	}
	Choose(ClickIndex);
}

void BuddyCabinSnaresPanel::Choose(int snareID) {
	ClickIndex = snareID;
	for (const NodeRef &cell : At(Cells)->Children())
		cell->Find<Image>("")->sprite =
		    LoadSprite::GetCommen(cell->name == AsText(snareID) ? "ShopClick_2" : "ShopClick_1");
	auto *snare = CSV::pet_catch_def::Find(snareID);
	At("Details")->Show(snare);
	ShowAsReady(At("True"), CountOf(snareID) > 0 || snareID == FeaturedSnare); // that one is offered for sale
	if (!snare) return;
	Find<Image>("Details/Icon")->sprite = LoadSprite::GetMaterialSprite(PropType::Snare, snareID);
	SetText("Details/Name", DescFormat::GetDesc(snare->name()));
	SetText("Details/Desc", DescFormat::GetDesc(snare->desc()));
	int seconds = Truncate(GameCDManager::GetSnaresCD(snareID) * 60);
	SetText("Details/Effect", Word(WaitIs) + Countdown(seconds) + "\n" + DescFormat::GetDesc(snare->effect_desc()));
}

void BuddyCabinSnaresPanel::onClickTrueBtn() {
	if (SnareSlots::Find(SnaresBoxID)) return;
	int warning = CountOf(ClickIndex) < 1 ? 0 : WarningFor(ClickIndex);
	if (!warning) return SetSnare();
	constexpr int SetAllTheSame = 17724; // a text
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Word(warning) + "\n" + Word(SetAllTheSame), [self = Ref(this)] {
			if (self) self->SetSnare();
		});
}

void BuddyCabinSnaresPanel::SetSnare() {
	if (!SnareSlots::Set(SnaresBoxID, ClickIndex)) {
		bool isSold = ClickIndex == FeaturedSnare; // all others are made
		Toast(isSold ? Words::NotEnough : int(NoneLeft));
		if (isSold) OfferPack();
		return;
	}
	if (BuddyCabinCapturePanel::Me) BuddyCabinCapturePanel::Me->InitUp();
	onClose();
	Toast(IsSet);
}

void BuddyCabinSnaresPanel::OfferPack() {
	NoviceBenefit::PushMultipleGift(std::vector{FeaturedPack}, [self = Ref(this)] {
		if (self) self->InitLeft();
	});
}
