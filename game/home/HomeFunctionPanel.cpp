/*
 * Shows the home as one large picture, sets a copy of a template on it for the listed buildings,
 * and opens the matching panel when one is tapped. Created finds the nodes and lays the grid over
 * the picture; FirstFrame then places the picture, fills it and starts the wait for a free screen.
 * Frame places it again when the canvas has changed its size. The copies carry their device type
 * as a tag, by which the position lookups find them, and their taps go by building id through the
 * player's list.
 */
#include "game/home/HomeFunctionPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/SetLanguage.h"
#include "game/home/MapLatticeData.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/CrystalPanel.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/home/buildings/SleepPanel.h"
#include "game/home/buildings/crafting/DrugHousePanel.h"
#include "game/home/buildings/crafting/SmithyPanel.h"
#include "game/home/yard/Homecoming.h"
#include "game/home/yard/YardObjects.h"
#include "game/items/sheet/PlayerHandPanel.h"
#include "game/modes/expedition/OutChoosePetPanel.h"
#include "game/tasks/plots/MainTaskAnimation.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/ScreenFit.h"
#include "game/units/PetData.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/scenes/MapMove.h"
#include "tables/device_def.h"
#include "tables/instance_def.h"

#include <algorithm>

COMPONENT_NAME(HomeFunctionPanel)
SCREEN(HomeFunctionPanel, .parts = {{"Export", Screen::Pausing}}, .isMap = true, .isQuiet = true, .stays = true,
       .under = "PlayerHandPanel")

namespace {

enum Steps { LeaveHome = 6, TapTheSmithy = 25, TapTheBed = 37, TapTheBillboard = 3001 };
constexpr int Winter = 54, DefenceTower = 8;

// Places are measured in the picture's own units, before its scale. A type without a case lands at
// the origin.
Vec2 SiteOf(int deviceType) {
	switch (deviceType) {
	case DeviceType::Bed: return {-605, -10}; // clear of the main screen's upper rows, in a low window too
	case DeviceType::Apothecary: return {-612, -222.1f};
	case DeviceType::Kitchen: return {-405.4f, -226.2f};
	case DeviceType::DefenceWorkshop: return {-370.4f, -62.6f};
	case DeviceType::Smithy: return {-159, -89.6f};
	case DeviceType::Workbench: return {-855, -189.6f};
	default: return {};
	}
}

const Sprite *LookOf(const FunctionBuild &build, const CSV::device_def &row) {
	// This has to be asked before the wear: an unbuilt building has a durability too, and would
	// pass for a sound one.
	if (!build.IsBuild) return LoadSprite::GetDevice("Unbuilt");
	if (build.Durable < 1) return LoadSprite::GetDevice("BuildRuins");
	return SkinInfo::PictureOf(row);
}

template<class BuildingsPanel> void Visit(FunctionBuild *build) {
	if (auto panel = Open<BuildingsPanel>()) panel->Init(build);
}

bool IsOpen(const char *panel) { return LoadPanel::PanelIsActive(panel); }

/// A task tells its story, or hands over its reward.
bool IsTaskBusy() {
	return IsOpen("PlotPanel") || MainTaskAnimation::Me || IsOpen("GetMainTaskRewardPanel") || IsOpen("MainTaskPanel");
}

} // namespace

void HomeFunctionPanel::Created() {
	picture = At("Image");
	buildings = At("Image/BuildList");
	yard = Find<YardObjects>("Image");
	OnClick("Export", &HomeFunctionPanel::OnClickExport);
	// The grid is laid over the picture's own size, before its scale, so cells stay the same
	// whatever the window.
	MapLatticeData::SetMapCheckX(Truncate(picture->Size().x));
	MapLatticeData::SetMapCheckY(Truncate(picture->Size().y));
	SetLanguage::changed->Add(*this, [] { // the names of the yard stand in its layout
		LoadPanel::ClosePanel("HomeFunctionPanel");
		LoadPanel::AddPanel("HomeFunctionPanel");
	});
	Homecoming::Arrive();
}

void HomeFunctionPanel::FirstFrame() {
	// Waking up outside the guide begins with the view on the tombstone.
	bool wakesUp = IsOpen("OpenEyesPanel") && !IsOpen("GuidePanel");
	PerspectiveAdjustment(wakesUp ? PerspectiveType::Dead : PerspectiveType::Default);
	SetHomeMap();
	InitBuildList();
	// The notch is taken off the present offset, so running this twice would shift the button
	// twice.
	At("Export")->offset.x -= ScreenFit::Notch();
	if (PlayerHandPanel::Me) PlayerHandPanel::Me->ShowIcon(false);
	Homecoming::Settle();
	ShowGuidesBillboard();
	Run(WaitForFreeScreen());
}

/// The arena's tutorial begins at the other end of the yard.
void HomeFunctionPanel::ShowGuidesBillboard() {
	// The negative place of the billboard, scaled, brings it to the middle of the window: at x 500
	// and a scale of 0.9 the picture goes to -450. It needs the scale that PerspectiveAdjustment
	// sets, and so comes after it.
	if (GuidePanel::Me && WorldRecords::Progress().GuideID == TapTheBillboard)
		picture->SetLocalPos(MapMove::Covering(*picture, Vec2(At("Image/Billboard")->LocalPos()) * -picture->scale.x));
}

Task HomeFunctionPanel::WaitForFreeScreen() {
	// All of these must be closed at the same moment, since one can open while another is still
	// being waited for.
	co_await Until([] { return !IsOpen("SceneOverloadPanel") && !IsOpen("OpenEyesPanel") && !IsTaskBusy(); });
	Homecoming::ShowHomeInvasionPlot();
}

// The picture

/// A low window shows the yard a little smaller, and high enough for its lowest buildings to stand clear of the main
/// screen's lower row: from the bed to the stove there is all that is needed every day.
void HomeFunctionPanel::PerspectiveAdjustment(PerspectiveType type) {
	constexpr Vec2 AtTheTombstone{-363, 86};
	constexpr float HeightForAll = 700, BelowTheStove = 305, LowerRow = 88;
	shownFor = Canvas::Size();
	Vec2 size = picture->Size();
	// A window 630 high asks for 630 / 700 = 0.9, and one above 700 for no more than 1. The other
	// two ratios are the least at which the picture fills the window in width and height; in a
	// very wide window they can push the scale above 1.
	float scale = std::max({std::min(shownFor.y / HeightForAll, 1.0f), shownFor.x / size.x, shownFor.y / size.y});
	picture->scale = {scale, scale, 1};
	Vec2 place = AtTheTombstone * scale;
	// Without a row for the home, as when waking up, the place at the tombstone stays.
	if (auto *home = type == PerspectiveType::Default ? CSV::instance_def::Get(MapIds::Home) : nullptr) {
		place = Vec2{-float(home->enter_coordinate_x()), -float(home->enter_coordinate_y())} * scale;
		// At a scale of 0.9 and a height of 630 this is 305 * 0.9 + 88 - 315 = 47.5: the picture
		// is raised at least that far, even if the entrance in the table asks for less.
		place.y = std::max(place.y, BelowTheStove * scale + LowerRow - shownFor.y / 2);
	}
	picture->SetLocalPos(MapMove::Covering(*picture, place));
}

void HomeFunctionPanel::Frame() {
	// shownFor is zero until FirstFrame has placed the picture, so nothing is placed before that.
	// Later a new window size always leads to the default view, even from the tombstone, and the
	// billboard must then be brought back into view.
	if (shownFor == Vec2() || shownFor == Canvas::Size()) return;
	PerspectiveAdjustment(PerspectiveType::Default);
	ShowGuidesBillboard();
}

void HomeFunctionPanel::SetHomeMap() {
	int skin = PlayerData::Me->THisSkinInfo->HomeSkinID;
	bool isWinter = PlayerData::GetWorldInfo()->SeasonID == Winter;
	// A chosen skin goes before the season; winter shows only in the home without a skin.
	Find<Image>("Image")->sprite =
	    skin != 0 ? LoadSprite::GetHomeSkin(skin) : LoadSprite::GetMap(isWinter ? "1000_1" : "1000");
}

void HomeFunctionPanel::OnClickExport() {
	bool hasCompany = !GuidePanel::Me && PetData::GetPetNumCanOut() > 0;
	// With no pet to take along, during the guide, or if the panel does not open, the way leads
	// straight to the world map.
	if (auto company = hasCompany ? Open<OutChoosePetPanel>() : Ref<OutChoosePetPanel>())
		return company->Init(0, ScenarioType::外出场景);
	MapJumpModule::MapJump(MapIds::WorldMap, true);
}

// The buildings

void HomeFunctionPanel::InitBuildList() {
	Util::RemoveChildren(buildings);
	// Repeats go first, so that a type has one item at most and the indices in the item names
	// match the list as it is drawn.
	BuildGenerate::DeleteRepeatBuild();
	const Records<FunctionBuild> &all = PlayerData::Me->FunctonBuildList;
	for (int index = 0; index < int(all.size()); index++) CloneBuildItem(index, *all[index]);
}

void HomeFunctionPanel::CloneBuildItem(int index, const FunctionBuild &build) {
	auto *row = CSV::device_def::Get(build.ID);
	// The crystal gets no item here, so ItemOf finds nothing for it.
	if (!row || row->device_type() == DeviceType::Crystal) return;
	NodeRef item = Util::CloneObj(At("BuildItem"), buildings);
	item->name = Format("{0}_{1}", index, build.ID);
	item->tag = AsText(row->device_type());
	item->SetLocalPos(SiteOf(row->device_type()));
	auto image = item->Find<Image>("Image");
	image->sprite = LookOf(build, *row);
	// The name is moved by this size further down, so the picture must have taken its native size
	// by then.
	image->NativeSize();
	item->At("Image/Build")->Show(!build.IsBuild);
	item->Find<Text>("Image/Name")->text = DescFormat::GetDesc(row->device_name());
	// Below them their names would lie under the main screen's task. What has fallen down is lower.
	constexpr float AboveRuins = 30;
	int type = row->device_type();
	// With a picture 120 high the name moves up by 120, and over ruins by 90.
	if (type == DeviceType::Apothecary || type == DeviceType::Workbench)
		item->At("Image/Name")->offset.y +=
		    image->node->Size().y - (build.IsBuild && build.Durable < 1 ? AboveRuins : 0);
	// The tap keeps the id rather than the record, which DeleteRepeatBuild can take off the list.
	// BuildLvUp changes the id, but has the items drawn anew, so they do not keep an old one.
	item->Find<Button>("Image")->click.Add([this, id = build.ID] { OnClickFunctionBuild(id); });
}

NodeRef HomeFunctionPanel::ItemOf(int deviceType) const {
	for (const NodeRef &item : buildings->Children())
		if (item->tag == AsText(deviceType)) return item;
	return {};
}

void HomeFunctionPanel::OnClickFunctionBuild(int BuildID) {
	// Unbuilt ones are found as well, so their panels open too. An id that has left the list gives
	// null, and the tap is dropped.
	FunctionBuild *build = BuildGenerate::GetFunctionBuild(BuildID);
	if (!build || !OpenMap::TakesTap()) return;
	// CloneBuildItem draws nothing for an id without a row, so a tapped one has its row.
	switch (CSV::device_def::Find(BuildID)->device_type()) {
	case DeviceType::Bed:
		PlayerData::GetHero()->heroState.bedID = BuildID;
		Visit<SleepPanel>(build);
		break;
	case DeviceType::Apothecary:
	case DeviceType::Kitchen:
	case DeviceType::DefenceWorkshop:
	case DeviceType::Workbench: Visit<DrugHousePanel>(build); break;
	case DeviceType::Smithy: Visit<SmithyPanel>(build); break;
	case DeviceType::Crystal: Visit<CrystalPanel>(build); break;
	}
	Find<MapMove>("Image")->MoveSleep();
}

Vec3 HomeFunctionPanel::GetBuildPostion(int type) const {
	// The defence tower is a fixed node of the layout and not one of the copies, so ItemOf could
	// not find it.
	NodeRef place = type == DefenceTower ? At("Image/Defend") : ItemOf(type);
	return place ? place->WorldPos() : Vec3(-1, -1, 0);
}

Vec3 HomeFunctionPanel::GetGuidePosition(int GuideID) const {
	if (GuideID == LeaveHome) return PositionOf(At("Export"));
	if (GuideID == TapTheBillboard) return PositionOf(At("Image/Billboard"));
	NodeRef item = GuideID == TapTheSmithy ? ItemOf(DeviceType::Smithy)
	               : GuideID == TapTheBed  ? ItemOf(DeviceType::Bed)
	                                       : NodeRef();
	// The guide points at the item's picture, since that carries the button. Any other step hands
	// an empty reference to PositionOf.
	return PositionOf(item ? item->Child("Image") : item);
}

// The yard

void HomeFunctionPanel::SetArtifactRedPoint() { yard->SetArtifactRedPoint(); }
void HomeFunctionPanel::UpdateEggImage() { yard->UpdateEggImage(); }
void HomeFunctionPanel::ResetBillboardSkill() { yard->InitBillboardSkin(); }
void HomeFunctionPanel::ShowDeadTombstone(bool isShow) { yard->ShowDeadTombstone(isShow); }
