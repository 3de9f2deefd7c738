/*
 * Lists the chests of one kind, shows the contents of the chosen one and opens it. ClickTag and
 * ClickPropID hold the chosen tab and chest, with 0 for not chosen yet, and drawing fills in
 * either one that is missing. A click on a tab or an opened chest redraws all of it, a click on a
 * chest just the right side. HandyManModule does the counting and granting.
 */
#include "game/modes/handymen/chests/HandymanChestsPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/rewards/ItemTint.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/IntoView.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "tables/box_def.h"

#include <algorithm>

COMPONENT_NAME(HandymanChestsPanel)
SCREEN(HandymanChestsPanel, .taps = Screen::Guided, .parts = {{"Right/Contents", Screen::Free}})

using Chest = CSV::box_def;

static constexpr int Tabs = 5;
static constexpr Color Dimmed{0.18f, 0.18f, 0.18f, 0.5f};

void HandymanChestsPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Right/OpenOne", [this] { OnClickOpen(false); });
	OnClick("Right/OpenMax", [this] { OnClickOpen(true); });
	for (int tab = 1; tab <= Tabs; tab++)
		OnClick(Format("Tabs/{0}", tab), [this, tab] {
			ClickTag = tab;
			// The old chest belongs to another tab; with 0, InitLeft picks the first one of the
			// new tab.
			ClickPropID = 0;
			InitExchangeSystem();
			ScrollTo("List", 1);
		});
	InitExchangeSystem();
	Uncovered::screens->Add(*this, [this] { InitExchangeSystem(); });
}

void HandymanChestsPanel::Init(const Chest &chest) {
	ClickTag = chest.type();
	ClickPropID = chest.id();
	InitExchangeSystem();
	// The entry exists only once the list has been rebuilt for this tab, so this comes last.
	BringIntoView(At("List/Viewport/Content")->Child(AsText(ClickPropID)));
}

// The order matters: ShowTabs settles ClickTag, InitLeft needs it and settles ClickPropID, and
// InitShopRight needs that.
void HandymanChestsPanel::InitExchangeSystem() {
	ShowTabs();
	InitLeft();
	InitShopRight();
}

void HandymanChestsPanel::ShowTabs() {
	enum : int { FirstName = 1562 };
	for (int tab = 1; tab <= Tabs; tab++) {
		NodeRef button = At(Format("Tabs/{0}", tab));
		button->Show(std::ranges::any_of(Chest::ms_table, [&](const Chest &chest) { return chest.type() == tab; }));
		// Without a choice the first tab that has any chest is taken, before its button is drawn
		// as chosen.
		if (!ClickTag && button->Shown()) ClickTag = tab;
		// The names of the tabs are consecutive words, so tab 3 takes word 1564.
		PutTab(button, Word(FirstName + tab - 1), tab == ClickTag);
		button->At("RedPoint")->Show(HandyManModule::GetBoxRedPoint(tab));
	}
}

void HandymanChestsPanel::InitLeft() {
	enum : int { Fragments = 1560 };
	constexpr int MostStars = 6;
	Empty("List");
	for (const Chest &chest : Chest::ms_table) {
		if (chest.type() != ClickTag) continue;
		// The first chest of the tab in table order becomes the choice if there is none.
		if (!ClickPropID) ClickPropID = chest.id();
		NodeRef item = AddEntry("List", chest.id());
		int fragments = BackpackModule::GetPropNum(PropType::ChestFragment, chest.id());
		Put(item, "Icon", LoadSprite::GetBoxIcon(chest.res_id()));
		Put(item, "Name", DescFormat::GetDesc(chest.name()));
		Put(item, "Price", Word(Fragments) + Format("{0}/{1}", fragments, chest.frags()));
		item->At("RedPoint")->Show(HandyManModule::IsWorthOpening(chest));
		for (int star = 1; star <= MostStars; star++) item->At(Format("Stars/{0}", star))->Show(star <= chest.star());
		item->Find<Button>("")->click.Set([this, id = chest.id()] { OnClickPropItem(id); });
	}
	Mark("List", ClickPropID);
}

// No count has changed, so the list is not rebuilt and just the mark moves.
void HandymanChestsPanel::OnClickPropItem(int id) {
	Mark("List", ClickPropID = id);
	InitShopRight();
}

void HandymanChestsPanel::InitShopRight() {
	enum : int { OpenSome = 1561 };
	auto *chest = Chest::Find(ClickPropID);
	At("Right")->Show(chest);
	// With no such chest the right side has just been hidden and there is nothing to fill in.
	if (!chest) return;
	SetText("Right/Name", DescFormat::GetDesc(chest->name()));
	SetText("Right/Desc", DescFormat::GetDesc(chest->desc()));
	ShowContents(*chest);
	int most = HandyManModule::GetShopMaxNum(*chest);
	bool isWorthIt = HandyManModule::IsWorthOpening(*chest);
	SetText("Right/OpenOne/Text", Format(Word(OpenSome), 1));
	SetText("Right/OpenMax/Text", Format(Word(OpenSome), most));
	// Opening many is offered from two chests on; with one, both buttons would name the same
	// number.
	At("Right/OpenMax")->Show(most > 1 && isWorthIt);
	ShowAsReady(At("Right/OpenOne"), isWorthIt);
}

void HandymanChestsPanel::ShowContents(const Chest &chest) {
	Empty("Right/Contents");
	for (int i = 0; i < chest.item_types().size(); i++) {
		// Entries are keyed by position, so two contents with the same id stay apart.
		NodeRef item = AddEntry("Right/Contents", i);
		PutItem(item, chest.item_types()[i], chest.item_ids()[i], chest.item_nums()[i]);
		bool isGear = chest.item_types()[i] == PropType::HandymanEquipment;
		Put(item, "Lv", isGear ? AsText(HandyManModule::GetEquipLv(chest.item_ids()[i])) : "");
		// A talent the player has in full can no longer come out of the chest, so its icon is
		// greyed.
		if (HandyManModule::IsFullTalent(chest, i)) item->Find<Image>("Icon")->color = Dimmed;
	}
}

// Opening

void HandymanChestsPanel::OnClickOpen(bool isMany) {
	enum : int { TooFew = 12285, HelperAgain = 2976, HasAll = 7400, NoneYet = 14580, NoneForLong = 15540 };
	auto *chest = Chest::Find(ClickPropID);
	if (!chest) return;
	// The checks go from what stops the opening to what only needs a question: too few fragments,
	// nothing left to find, then a helper who is here already.
	if (HandyManModule::GetShopMaxNum(*chest) < 1) {
		Toast(Format(Word(TooFew), DescFormat::GetDesc(chest->name())));
		// A player without helpers gets a second message, chosen by whether the lighthouse point
		// has been passed.
		if (HandyManModule::GetHandymanNum(0) > 0) return;
		bool isNear = Util::ArrayContain(WorldRecords::Progress().PassSceneID, MapIds::LighthousePoint);
		Toast(isNear ? NoneYet : NoneForLong); // the chests are there before any helper
		return;
	}
	if (!HandyManModule::IsAnythingLeft(*chest)) return Toast(HasAll);
	if (!HandyManModule::CheckIsHaveSameHandyman(*chest)) return OpenChests(isMany);
	// The answer comes later, when this panel may be gone; the reference is then empty and nothing
	// is opened.
	Ask(Word(Words::Note), Word(HelperAgain), [self = Ref(this), isMany] {
		if (self) self->OpenChests(isMany);
	});
}

// Expects ClickPropID to name an existing chest, which OnClickOpen looks up before it comes here.
void HandymanChestsPanel::OpenChests(bool isMany) {
	enum : int { OnlyAHelperAgain = 6450, AllEmpty = 6620 };
	auto *chest = Chest::Find(ClickPropID);
	auto fragments = [chest] { return BackpackModule::GetPropNum(PropType::ChestFragment, chest->id()); };
	// Has to be counted before opening. If nothing is returned, fewer fragments mean that only
	// known helpers were found, and an unchanged number means that no chest gave anything.
	int before = fragments();
	auto found = isMany ? HandyManModule::OpenMax(*chest) : HandyManModule::OpenOne(*chest);
	InitExchangeSystem();
	if (found.empty()) return Toast(fragments() < before ? OnlyAHelperAgain : AllEmpty);
	if (auto rewards = Open<ShowRewardPanel>()) rewards->Init(found);
}
