#include "game/world/mainscreen/CornerGroups.h"

#include "engine/ui/Canvas.h"
#include "game/home/invasion/HomePanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/scenes/SceneMapPanel.h"

#include <algorithm>

void CornerGroups::InitBtnPosition() {
	constexpr float Narrow = 494, VeryLow = 320;
	Vec2 half = Canvas::Size() / 2;
	float camera = ScreenFit::Notch(), notch = FileSaveData::Me->GSystem.IsHasNotic ? 50 : 0;
	Vec3 upLeft(camera + 132 + notch - half.x, half.y - 50), upRight(half.x - camera - 142, half.y - 54);
	float bottom = 50 - half.y;
	// There the lower arrow keeps clear of what lies on the first beach, and the invasion's buttons of the arrow.
	bool isVeryLow = half.y < VeryLow;
	const std::pair<const char *, Vec3> places[] = {
	    {"UpLeft", upLeft},
	    {"UpRight", upRight},
	    {"RightDown", {0, bottom}},
	    {"HomeInvasion", {half.x - camera - (isVeryLow ? 346 : 320), 135 - half.y}},
	    {"UltravioletRayHint", {100 - half.x, 130 - half.y}},
	    // In the middle of the upper edge
	    {"UpRight/HomeInvasion", {-upRight.x, 0}},
	    {"UpRight/FullMoon", {-upRight.x - 144, 20}},
	    // What folds the groups
	    {"Retracted", {half.x - camera - 20, half.y - 24}},
	    {"chilun", {half.x - camera - 32, 42 - half.y}},
	    {"RightDown/chilun", isVeryLow ? Vec3{half.x - 196, 62} : Vec3{half.x - 104, 70}},
	    {"Contractility_1", upLeft},
	    {"Contractility_2", upRight},
	    {"Contractility_3", {half.x < Narrow ? 513 - half.x : 0, bottom}},
	};
	for (auto &[widget, place] : places) At(widget)->SetLocalPos(place);
	// Not by its place in the world: the panel has no size while the hero is on a map of his own.
	At("RightDown/Hero")
	    ->SetLocalPos(At("UpLeft")->LocalPos() + At("UpLeft/HeroPlace")->LocalPos() - At("RightDown")->LocalPos());
}

/// The hero's bars and what lies below them. The arrow beside them says which way they go.
void CornerGroups::ShowUpLeft(bool on) {
	At("UpLeft")->Show(on);
	At("Contractility_1/Arrow")->angles.z = on ? 90 : -90;
}

void CornerGroups::ShowAll(bool on) {
	ShowUpLeft(on);
	for (const char *group : {"UpRight", "RightDown", "Retracted", "Contractility_1"}) At(group)->Show(on);
	At("Retracted")->angles.z = 0;
	At("chilun")->Show(false);
}

// Folding

/// The other way round than it is. Tells how that is.
static bool Toggle(NodeRef group) {
	group->Show(!group->Shown());
	return group->Shown();
}

void CornerGroups::OnClickRetracted() { At("Retracted")->angles.z = Toggle(At("UpRight")) ? 0 : 180; }

void CornerGroups::OnClickChelunBtn() { At("chilun")->Show(!Toggle(At("RightDown"))); }

void CornerGroups::UnfoldAround(const NodeRef &button) {
	NodeRef group = button->Parent();
	if (group->Shown()) return;
	if (group == At("UpLeft")) ShowUpLeft(true);
	if (group == At("UpRight")) OnClickRetracted();
	if (group == At("RightDown")) OnClickChelunBtn();
}

void CornerGroups::OnClickMore() {
	bool isUnfolded = Toggle(At("UpRight/RankList")->Parent());
	At("UpRight/TotemExchange")->Parent()->Show(isUnfolded);
	At("UpRight/More")->angles.z = isUnfolded ? 180 : 0;
}

void CornerGroups::OnClickContractility(NodeRef btn) {
	if (btn->name.ends_with('1')) return ShowUpLeft(!At("UpLeft")->Shown());
	static constexpr std::pair<char, const char *> Groups[] = {{'2', "UpRight"}, {'3', "RightDown"}};
	for (auto [number, group] : Groups) {
		if (btn->name.find(number) == std::string::npos) continue;
		bool isShown = Toggle(At(group));
		if (number == '3' && SceneMapPanel::Me) SceneMapPanel::Me->SetTaskDataTransIsShow(isShown);
		return;
	}
}

// The offers beside the hero's bars

void CornerGroups::OnClickUpLeftExpand() {
	showUpLeftExpand = !showUpLeftExpand;
	ShowOffers();
}

void CornerGroups::ShowOffers() {
	At("UpLeft/ExpandButton")->angles.z = showUpLeftExpand ? 90 : -90;
	At("UpLeft/RightArray")->Show(showUpLeftExpand);
}

void CornerGroups::UpdateUpLeftExpand() {
	NodeRef toggle = At("UpLeft/ExpandButton"), offers = At("UpLeft/RightArray");
	// What a tutorial's hand points at can lie under them.
	if (HomePanel::Me || GuidePanel::Me) {
		toggle->Show(false);
		offers->Show(false);
		return;
	}
	auto all = offers->Children();
	toggle->Show(std::any_of(all.begin(), all.end(), [](const NodeRef &offer) { return offer->Shown(); }));
	ShowOffers();
}
