#include "game/modes/museum/showroom/MuseumShowroomPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/costs/CostLine.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/collection/MuseumPayment.h"
#include "game/modes/museum/collection/MuseumPicture.h"
#include "game/modes/museum/workshop/MuseumBackpackPanel.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/gestures/GuardedTap.h"
#include "tables/museum_showroom_build.h"

namespace Museum {

COMPONENT_NAME(MuseumShowroomPanel)

enum Texts : int { IsBuilding = 3444, BuildIt = 3445, TakesMinutes = 3446, HowItCounts = 3454, NeedsMonthCard = 3467 };

static const MuseumShowroom &Room() { return Museum::Instance->museumShowroom; }

static bool NeedsCard(const CSV::museum_showroom_build &row) {
	return row.need_nobility() == 1 && !MonthCardManager::IsBuyMonthCard;
}

void MuseumShowroomPanel::Created() {
	for (const char *button : {"Front", "Next"}) OnGuardedTap(*node, button, [this] { SwitchRoom(); });
	OnGuardedTap(*node, "Help", [this] { OnClickHelp(); });
	OnGuardedTap(*node, "Export", [this] { OnClose(); });
	OnGuardedTap(*node, "BuildingPanel/Confirm", [this] { OnClickConfirmBuild(); });
	for (const char *button : {"Cancel", "Ret"})
		OnGuardedTap(*node, Format("BuildingPanel/{0}", button), [this] { At("BuildingPanel")->Show(false); });
	MuseumShowrooms::showcaseBuilt->Add(*this, [this] { InitShowroom(); });
	InitShowroom();
}

void MuseumShowroomPanel::InitShowroom() {
	NodeRef list = At("Showcases");
	Util::RemoveChildren(list);
	bool isOfExhibits = currentShowRoomType == MuseumShowroom::Artifact;
	SetText("Title", DescFormat::GetDesc(isOfExhibits ? "展品厅#展品廳#Exhibits" : "伙伴厅#夥伴廳#Companions"));
	std::string showcase = isOfExhibits ? "ArtifactShowcase_" : "PetShowcase_";
	for (int index = 1; index <= MuseumShowroom::ShowcaseCount(currentShowRoomType); index++) {
		NodeRef item = Util::CloneObj(At("Item"), list);
		item->name = AsText(index);
		bool isThere = Room().IsUnlock(currentShowRoomType, index);
		bool isBuilt = Room().buildType == currentShowRoomType && Room().buildIndex == index;
		item->Find<Image>("")->sprite =
		    LoadSprite::GetMuseumPic(isBuilt ? "Showcase_Building" : showcase + AsText(int(isThere)));
		auto exhibit = Room().GetShowcaseMuseumProp(currentShowRoomType, index);
		item->At("Box")->Show(exhibit.has_value());
		item->At("GlassCover")->Show(exhibit.has_value());
		if (exhibit) ShowPicture(item->Find<Image>("Box"), *exhibit);
		item->Find<Image>("GlassCover")->sprite =
		    LoadSprite::GetMuseumPic(isOfExhibits ? "GlassCover_x4" : "GlassCover_x6");
		OnGuardedTap(*item, "", [this, index] { OnClickShowcase(index); });
	}
}

void MuseumShowroomPanel::Frame() {
	constexpr float Interval = 0.2f;
	if ((updateTimer += Clock::Step()) < Interval) return;
	updateTimer = 0;
	if (Room().IsBuilding() && Room().buildType == currentShowRoomType)
		SetText(Format("Showcases/{0}/Time", Room().buildIndex), Room().GetSurplusTimeString());
}

void MuseumShowroomPanel::SwitchRoom() {
	bool isOfExhibits = currentShowRoomType == MuseumShowroom::Artifact;
	currentShowRoomType = isOfExhibits ? MuseumShowroom::Pet : MuseumShowroom::Artifact;
	InitShowroom();
}

void MuseumShowroomPanel::OnClickShowcase(int index) {
	NotYet(); // stolen exhibits, and the showrooms of others
	if (Room().IsUnlock(currentShowRoomType, index)) return SelectExhibit(index);
	if (Room().IsBuilding()) return Toast(IsBuilding);
	InitUpgradationPanel(index);
}

void MuseumShowroomPanel::SelectExhibit(int index) {
	auto panel = Open<MuseumBackpackPanel>();
	if (!panel) return;
	auto kind = MuseumPropList::Kind(MuseumShowroom::ExhibitsOf(currentShowRoomType));
	panel->Init_ShowroonSelect(kind, [self = Ref(this), type = currentShowRoomType, index](const MuseumProp &prop) {
		if (prop.Type < 1)
			MuseumShowrooms::RemoveExhibits(type, index);
		else
			MuseumShowrooms::AddExhibits(type, index, prop.ID);
		if (self) self->Changed();
	});
}

void MuseumShowroomPanel::Changed() {
	changed = true;
	Museum::UpdateScore();
	InitShowroom();
}

void MuseumShowroomPanel::InitUpgradationPanel(int index) {
	auto *row = MuseumShowrooms::BuildRow(currentShowRoomType, index);
	if (!row) return;
	if (NeedsCard(*row)) Toast(NeedsMonthCard);
	currentIndex = index;
	At("BuildingPanel")->Show(true);
	SetText("BuildingPanel/Desc", Word(BuildIt) + "?\n(" + Format(Word(TakesMinutes), row->time()) + ")");
	Find<CostList>("BuildingPanel/Material")
	    ->Show(Costs::Of(row->material_type(), row->material_id(), row->material_num()));
}

void MuseumShowroomPanel::OnClickConfirmBuild() {
	auto *row = MuseumShowrooms::BuildRow(currentShowRoomType, currentIndex);
	if (!row || Room().IsBuilding()) return;
	if (NeedsCard(*row)) return Toast(NeedsMonthCard);
	PayCosts(Costs::Of(row->material_type(), row->material_id(), row->material_num()), "建造博物馆展柜",
	         [self = Ref(this), type = currentShowRoomType, index = currentIndex] {
		         MuseumShowrooms::BeginBuild(type, index);
		         TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", "建造展柜", AsText(int(type)));
		         if (!self) return;
		         self->At("BuildingPanel")->Show(false);
		         self->InitShowroom();
	         });
}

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
