/*
 * Draws one of the two rooms of the museum on view and turns taps into actions. InitShowroom
 * rebuilds the whole room from the view data and ends with the shelf of spoils; Frame refreshes
 * that shelf at short intervals and rebuilds the room when the number of stolen exhibits differs
 * from the one noted at the last drawing. In the player's own museum a tap leads to choosing an
 * exhibit, ordering a showcase or going after a borrowed one, in another's to a raid or a closer
 * look. Moved exhibits only set a flag, and OnClose reports them once.
 */
#include "game/modes/museum/showroom/MuseumShowroomPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropType.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/collection/MuseumPayment.h"
#include "game/modes/museum/collection/MuseumPicture.h"
#include "game/modes/museum/raids/attack/RaidEntry.h"
#include "game/modes/museum/raids/traces/MuseumSpoilsRewardPanel.h"
#include "game/modes/museum/workshop/MuseumBackpackPanel.h"
#include "game/modes/museum/workshop/MuseumBuildPanel.h"
#include "game/save/FileSaveData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/museum_showroom_build.h"

#include <algorithm>

namespace Museum {

COMPONENT_NAME(MuseumShowroomPanel)
SCREEN(MuseumShowroomPanel, .taps = Screen::Guided)

enum : int {
	// Numbers of texts. Companions takes its number from Exhibits, 8530 + 1 = 8531, so it has to
	// stay right behind it.
	Yes = 1732,
	No = 1733,
	IsBuilding = 3444,
	BuildIt = 3445,
	TakesMinutes = 3446,
	HowItCounts = 3454,
	NeedsMonthCard = 3467,
	TakenFrom = 3499,
	GoAndGetIt = 3500,
	Tempting = 3501,
	BorrowIt = 3502,
	OnlyLooking = 3503,
	ThatWasYours = 3507,
	IsBorrowed = 3514,
	Exhibits = 8530,
	Companions,
	IsBack = 10150
};

// May stand for another player's museum, so callers ask IsOwn before they offer what only the
// owner can do.
static MuseumViewData &View() { return *Museum::Instance->museumViewData; }
static const MuseumShowroom &Room() { return View().Showroom(); }

static void LookAt(const MuseumProp &prop) {
	if (auto panel = Open<MuseumBuildPanel>()) panel->Init(MuseumBuildPanel::View, prop);
}

// Only a row whose need_nobility is 1 asks for the card; with another value everybody may build.
static bool NeedsCard(const CSV::museum_showroom_build &row) {
	return row.need_nobility() == 1 && !MonthCardManager::IsBuyMonthCard;
}

void MuseumShowroomPanel::Created() {
	// With just two rooms, forward and back come to the same, so both arrows switch.
	for (const char *button : {"Front", "Next"}) OnClick(button, [this] { SwitchRoom(); });
	OnClick("Help", [this] { OnClickHelp(); });
	OnClick("Export", [this] { OnClose(); });
	OnClick("BuildingPanel/Confirm", [this] { OnClickConfirmBuild(); });
	for (const char *button : {"Cancel", "Ret"})
		OnClick(Format("BuildingPanel/{0}", button), [this] { At("BuildingPanel")->Show(false); });
	OnClick("Reward", [] { Open<MuseumSpoilsRewardPanel>(); });
	At("Reward")->Show(View().IsOwn());
	// The places are cloned once and named by number from 1; InitSpoils finds them again by that
	// name and takes their count from the list.
	for (int index = 1; index <= Museum::Instance->museumConfig.spoilsCount; index++) {
		NodeRef place = Util::CloneObj(At("Spoils/Item"), At("Spoils/List"));
		place->name = AsText(index);
		place->Find<Button>("")->click.Set([this, index] { OnClickSpoils(index); });
	}
	// A showcase that is finished while the panel is open has to change its picture and its tap,
	// hence the new drawing.
	MuseumShowrooms::showcaseBuilt->Add(*this, [this] { InitShowroom(); });
	InitShowroom();
}

void MuseumShowroomPanel::Init() { InitShowroom(); }

// Removes the showcases and clones them anew, so a node from the list must not be kept across this
// call. The number of stolen exhibits is noted after OnUpdate, since Frame compares its own
// updated number with it.
void MuseumShowroomPanel::InitShowroom() {
	View().Stolen().OnUpdate();
	away = View().Stolen().stolenList.size();
	NodeRef list = At("Showcases");
	Util::RemoveChildren(list);
	bool isOfExhibits = currentShowRoomType == MuseumShowroom::Artifact;
	SetText("Title", View().Title() + Word(Words::Colon) + Word(isOfExhibits ? Exhibits : Companions));
	std::string showcase = isOfExhibits ? "ArtifactShowcase_" : "PetShowcase_";
	for (int index = 1; index <= MuseumShowroom::ShowcaseCount(currentShowRoomType); index++) {
		NodeRef item = Util::CloneObj(At("Item"), list);
		item->name = AsText(index);
		bool isThere = Room().IsUnlock(currentShowRoomType, index);
		// True while the showcase is under construction, not once it is finished. Without a
		// building, buildType is -1 and matches neither room.
		bool isBuilt = Room().buildType == currentShowRoomType && Room().buildIndex == index;
		// Construction goes before the other two cases. The owner sees a missing showcase as
		// number 0, such as ArtifactShowcase_0, and can tap it to build; a visitor sees
		// Showcase_None there, and number 1 for those that are there.
		item->Find<Image>("")->sprite =
		    LoadSprite::GetMuseumPic(isBuilt                     ? "Showcase_Building"
		                             : isThere || View().IsOwn() ? showcase + AsText(int(isThere))
		                                                         : "Showcase_None");
		auto exhibit = Room().GetShowcaseMuseumProp(currentShowRoomType, index);
		// A borrowed exhibit still belongs to its showcase: its box is hidden, but the glass stays
		// and gets the broken picture. An empty showcase shows neither box nor glass.
		bool isAway = exhibit && View().Stolen().IsSteal(currentShowRoomType, exhibit->ID);
		item->At("Box")->Show(exhibit && !isAway);
		item->At("GlassCover")->Show(exhibit.has_value());
		if (exhibit) ShowPicture(item->Find<Image>("Box"), *exhibit);
		item->Find<Image>("GlassCover")->sprite = LoadSprite::GetMuseumPic(
		    Format(isAway ? "GlassCover_{0}_Break" : "GlassCover_{0}", isOfExhibits ? "x4" : "x6"));
		item->Find<Button>("")->click.Set([this, index] { OnClickShowcase(index); });
	}
	InitSpoils();
}

/// What the museum's owner has borrowed from others.
void MuseumShowroomPanel::InitSpoils() {
	MuseumSpoilsInfo &spoils = View().Spoils();
	spoils.OnUpdate();
	for (int index = 1; index <= At("Spoils/List")->Count(); index++) {
		NodeRef place = At(Format("Spoils/List/{0}", index));
		// A place with no record, or whose record gives no thing, is emptied. The iterator is read
		// only where prop is set, as it may be the end of the list.
		auto taken = std::ranges::find(spoils.spoilsList, index, [](auto &one) { return one->index; });
		auto prop = taken == spoils.spoilsList.end() ? std::nullopt : (*taken)->GetSpoilsMuseumProp();
		place->At("Box")->Show(prop.has_value());
		if (prop) ShowPicture(place->Find<Image>("Box"), *prop);
		place->Find<Text>("Name")->text = prop ? Format(Word(TakenFrom), (*taken)->nickName) : "";
		place->Find<Text>("Time")->text = prop ? (*taken)->GetSurplusTimeString() : "";
	}
}

void MuseumShowroomPanel::Frame() {
	NodeRef list = At("Showcases"); // which a low window has to make smaller
	// Shrinks but does not enlarge: a list 1200 high in a parent of 900 gets 0.75, one of 600
	// stays at 1. The inner max keeps a list without height from dividing by zero.
	float scale = std::min(1.0f, list->Parent()->Size().y / std::max(1.0f, list->Size().y));
	list->scale = {scale, scale, 1};
	constexpr float Interval = 0.2f;
	// The scaling above runs in each frame; what follows waits until at least 0.2 seconds have
	// added up.
	if ((updateTimer += Clock::Step()) < Interval) return;
	updateTimer = 0;
	View().Stolen().OnUpdate();
	// The shelf is redrawn at each step because its times run down. Rebuilding the showcases costs
	// more, so it waits for a different number of stolen exhibits.
	View().Stolen().stolenList.size() == away ? InitSpoils() : InitShowroom();
	// Both rooms number their showcases from 1. Without the test of the kind, the time of artifact
	// showcase 5 would appear on companion showcase 5.
	if (View().IsOwn() && Room().IsBuilding() && Room().buildType == currentShowRoomType)
		SetText(Format("Showcases/{0}/Time", Room().buildIndex),
		        Museum::Instance->museumShowroom.GetSurplusTimeString());
}

void MuseumShowroomPanel::SwitchRoom() {
	bool isOfExhibits = currentShowRoomType == MuseumShowroom::Artifact;
	currentShowRoomType = isOfExhibits ? MuseumShowroom::Pet : MuseumShowroom::Artifact;
	InitShowroom();
}

void MuseumShowroomPanel::OnClickShowcase(int index) {
	View().IsOwn() ? OnClickOwnShowcase(index) : OnClickOthersShowcase(index);
}

// The order of the cases matters. A borrowed exhibit still stands in an unlocked showcase, so it
// has to be caught before the choice of a new one. Only for a missing showcase does it count
// whether another is being built.
void MuseumShowroomPanel::OnClickOwnShowcase(int index) {
	int id = Room().ExhibitIn(currentShowRoomType, index);
	if (auto stolen = id > 0 ? View().Stolen().GetStolen(currentShowRoomType, id) : nullptr) {
		if (auto question = Open<SmallHintPanel>())
			question->Init_2(Word(Words::Note), Format(Word(GoAndGetIt), stolen->nickName), Word(Words::OK),
			                 Word(Words::Cancel), [type = currentShowRoomType, id, thief = stolen->userID] {
				                 // The exhibit may have come back while the question was open, so
				                 // this is asked again at the answer. The lambda keeps the kind
				                 // and the two ids, not the record, for the same reason.
				                 if (!Museum::Instance->museumStolenInfo.IsSteal(type, id)) return Toast(IsBack);
				                 LoadPanel::ClosePanel("MuseumIntrusionMarkPanel");
				                 // Goes through OnClose so that exhibits moved here are reported
				                 // before the other museum is opened.
				                 if (Me) Me->OnClose();
				                 Museum::OpenMuseumPanelByOtherUser(thief);
			                 });
		return;
	}
	if (Room().IsUnlock(currentShowRoomType, index)) return SelectExhibit(index);
	if (Room().IsBuilding()) return Toast(IsBuilding);
	InitUpgradationPanel(index);
}

// An empty showcase does nothing, and a borrowed exhibit only tells who has it. For the rest the
// player chooses between the raid and a look; both answers hold copies, so a redraw in the
// meantime does not matter to them.
void MuseumShowroomPanel::OnClickOthersShowcase(int index) {
	auto exhibit = Room().GetShowcaseMuseumProp(currentShowRoomType, index);
	if (!exhibit) return;
	if (auto stolen = View().Stolen().GetStolen(currentShowRoomType, exhibit->ID))
		return Toast(Format(Word(IsBorrowed), stolen->nickName));
	if (auto question = Open<SmallHintPanel>())
		question->Init_3(
		    Word(Words::Note), Word(Tempting), Word(BorrowIt), Word(OnlyLooking),
		    [type = currentShowRoomType, id = exhibit->ID] { RaidEntry::Steal(type, id); },
		    [exhibit] { LookAt(*exhibit); });
}

void MuseumShowroomPanel::OnClickSpoils(int index) {
	auto &spoils = View().Spoils().spoilsList;
	auto taken = std::ranges::find(spoils, index, [](auto &one) { return one->index; });
	auto prop = taken == spoils.end() ? std::nullopt : (*taken)->GetSpoilsMuseumProp();
	if (!prop) return;
	// A thing taken from the player himself can be won back by a raid on its place; things of
	// others are only shown. The ids are compared as text, the form in which UserID gives its own.
	if (AsText((*taken)->userID) != FileSaveData::UserID()) return LookAt(*prop);
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(Words::Note), Word(ThatWasYours), Word(Yes), Word(No),
		                 [index] { RaidEntry::Recapture(index); });
}

void MuseumShowroomPanel::SelectExhibit(int index) {
	auto panel = Open<MuseumBackpackPanel>();
	if (!panel) return;
	auto kind = MuseumPropList::Kind(MuseumShowroom::ExhibitsOf(currentShowRoomType));
	// The choice comes later, when this panel may be gone or show the other room. So the kind and
	// index are copied, and the showcase is filled without the panel; only Changed needs it.
	panel->Init_ShowroonSelect(kind, [self = Ref(this), type = currentShowRoomType, index](const MuseumProp &prop) {
		// The entry for an empty showcase has type -1, so anything below 1 clears the place.
		if (prop.Type < 1)
			MuseumShowrooms::RemoveExhibits(type, index);
		else
			MuseumShowrooms::AddExhibits(type, index, prop.ID);
		if (self) self->Changed();
	});
}

// The flag outlasts further changes, so moving five exhibits leads to one report at closing, while
// the score follows at once.
void MuseumShowroomPanel::Changed() {
	changed = true;
	Museum::UpdateScore();
	InitShowroom();
}

// Without the month card the price is still shown, with a toast and a button marked as not ready.
// A showcase without a build row opens nothing.
void MuseumShowroomPanel::InitUpgradationPanel(int index) {
	auto *row = MuseumShowrooms::BuildRow(currentShowRoomType, index);
	if (!row) return;
	if (NeedsCard(*row)) Toast(NeedsMonthCard);
	// Kept for OnClickConfirmBuild, which gets no index of its own.
	currentIndex = index;
	At("BuildingPanel")->Show(true);
	SetText("BuildingPanel/Desc", Word(BuildIt) + "\n(" + Format(Word(TakesMinutes), row->time()) + ")");
	Find<CostList>("BuildingPanel/Material")
	    ->Show(Costs::Of(row->material_type(), row->material_id(), row->material_num()));
	ShowAsReady(At("BuildingPanel/Confirm"), !NeedsCard(*row));
}

// Looks up the row, the building and the card again, as things may have changed since the price
// was shown. A second tap after a building has begun ends here.
void MuseumShowroomPanel::OnClickConfirmBuild() {
	auto *row = MuseumShowrooms::BuildRow(currentShowRoomType, currentIndex);
	if (!row || Room().IsBuilding()) return;
	if (NeedsCard(*row)) return Toast(NeedsMonthCard);
	// Building begins only once PayCosts calls back. By then the player may have tapped another
	// showcase or closed the panel, so the order is copied and is carried out even without the
	// panel.
	PayCosts(Costs::Of(row->material_type(), row->material_id(), row->material_num()), "建造博物馆展柜",
	         [self = Ref(this), type = currentShowRoomType, index = currentIndex,
	          forDiamonds = Util::ArrayContain(row->material_type(), int(PropType::Diamond))] {
		         MuseumShowrooms::BeginBuild(type, index);
		         TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", "建造展柜", AsText(int(type)));
		         // A building that takes diamonds is counted twice, in the general event and in
		         // one of its own.
		         if (forDiamonds)
			         TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", "钻石建造展柜", AsText(int(type)));
		         if (!self) return;
		         self->At("BuildingPanel")->Show(false);
		         self->InitShowroom();
	         });
}

// The text gets 2, 20 and 1.5 from the constants of MuseumShowroom, so the help follows when they
// are changed.
void MuseumShowroomPanel::OnClickHelp() {
	if (auto hint = Open<LongHintPanel>())
		hint->Init(Word(Words::Note), Format(Word(HowItCounts), MuseumShowroom::DefaultShowcases,
		                                     MuseumShowroom::UnlockShowcaseScore, MuseumShowroom::ShowcaseScorePara));
}

void MuseumShowroomPanel::OnClose() {
	if (changed) Museum::ReportMuseumShowroomInfo();
	LoadPanel::ClosePanel(node);
}

}
