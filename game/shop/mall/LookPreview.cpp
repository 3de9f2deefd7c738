/*
 * Fills one layout with the picture, caption and words for an item given by type and id. Show
 * remembers both, clears what an earlier item may have left, and branches by type: a role shows
 * itself, a skin or head frame is shown on the present hero, and a home decoration on a building.
 * For decorations `device` holds the row on view, and the arrows move it through ShowBuilding,
 * which asks BuildingAt what lies one level up or down. The click handlers read these fields
 * later, so they follow the latest Show.
 */
#include "game/shop/mall/LookPreview.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/DisplayImagePanel.h"
#include "game/units/HeroInfo.h"
#include "tables/device_def.h"
#include "tables/role_def.h"
#include "tables/system_mall_home_decorate_def.h"
#include "tables/system_mall_home_skin_def.h"
#include "tables/system_mall_role_headframe_def.h"
#include "tables/system_mall_role_skin_def.h"

COMPONENT_NAME(LookPreview)

namespace {
enum { BeforeSexes = 83, MadeFor = 451 };
// Device ids rise by 100 with each level from 1000 on, so 1203 is level (1203 - 1000) / 100 + 1 =
// 3.
constexpr int FirstDevice = 1000, DevicesALevel = 100;

std::string SexOf(const CSV::role_def &role) {
	return Word(Words::Sex) + Word(Words::Colon) + Word(BeforeSexes + role.sex_id());
}

/// The player's own, or else the first of its kind.
int DeviceOfType(int type) {
	// A building that the player has comes first, so that the preview starts at its level.
	// Otherwise the first table row of the type stands in, and 0 means that there is none.
	if (auto *building = BuildGenerate::GetFunctionBuildByType(type)) return building->ID;
	for (const auto &row : CSV::device_def::ms_table)
		if (row.device_type() == type) return row.id();
	return 0;
}
} // namespace

void LookPreview::Created() {
	OnClick("Left", [this] { ShowBuilding(-1); });
	OnClick("Right", [this] { ShowBuilding(1); });
	OnClick("Picture", &LookPreview::OnClickHomeSkinImage);
	OnClick("RoleInfo", [this] { PropInfoPanel::Show(type, id, 1); });
}

void LookPreview::Show(int type, int id) {
	this->type = type;
	this->id = id;
	for (const char *arrow : {"Left", "Right"}) At(arrow)->Show(type == PropType::HomeDecoration);
	At("Heads")->Show(type == PropType::HeadFrame);
	At("RoleInfo")->Show(type == PropType::Role);
	// Hidden before anything is looked up, because the branches below return early when a row is
	// missing, and the picture of the previous item would stay. Put shows it again once there is a
	// sprite.
	At("Picture")->Show(false);
	SetText("Caption", "");
	// Generic, since the tables share these column names but not a type. It hands the row back, so
	// a caller can go on only if there is one.
	auto describe = [this](auto *row) {
		if (row) Describe(row->name(), row->desc(), row->function_desc());
		return row;
	};
	switch (type) {
	case PropType::Role: return ShowRole();
	case PropType::RoleSkin: describe(CSV::system_mall_role_skin_def::Get(id)); return ShowOnHero();
	case PropType::HeadFrame: describe(CSV::system_mall_role_headframe_def::Get(id)); return ShowOnHero();
	case PropType::HomeDecoration:
		if (auto *row = describe(CSV::system_mall_home_decorate_def::Get(id)))
			device = DeviceOfType(row->decorate_to_device_type());
		// Step 0 draws the starting building itself and settles which arrows remain.
		return ShowBuilding(0);
	default:
		if (describe(CSV::system_mall_home_skin_def::Get(id))) Put(node, "Picture", LoadSprite::GetHomeSkinView(id));
	}
}

void LookPreview::Describe(std::string_view name, std::string_view desc, std::string_view function) {
	// The headings depend on the type, so the field must be set before this is called.
	bool isRole = type == PropType::Role;
	SetText("Name", DescFormat::GetDesc(name));
	SetText("Desc", Word(isRole ? Words::Story : Words::About) + DescFormat::GetDesc(desc) + "\n" +
	                    Word(isRole ? Words::Skill : Words::Effect) + DescFormat::GetDesc(function));
}

void LookPreview::ShowRole() {
	auto *role = CSV::role_def::Get(id);
	if (!role) return;
	Describe(role->role_name(), role->role_desc(), role->special_skill_desc());
	SetText("Caption", SexOf(*role));
	Put(node, "Picture", LoadSprite::GetRoleBody(id));
}

void LookPreview::ShowOnHero() {
	auto *role = CSV::role_def::Get(PlayerData::GetHero()->ID);
	if (!role) return;
	SetText("Caption", Word(MadeFor) + DescFormat::GetDesc(role->role_name()) + "   " + SexOf(*role));
	// Skin pictures are kept for each role: skin 7 on role 3 is looked up as "7-3". Head frames
	// need no such pair, as they lie over the hero's own round head.
	if (type == PropType::RoleSkin)
		return Put(node, "Picture", LoadSprite::GetRoleSkin(Format("{0}-{1}", id, role->id())));
	Put(node, "Heads/Square", LoadSprite::GetRoleHeadSquare(role->id()));
	Put(node, "Heads/Round", LoadSprite::GetRoleHeadRound(role->id()));
	Put(node, "Heads/Round/Frame", LoadSprite::GetMaterialSprite(type, id, -1));
}

/// The building so many levels higher, if the decoration is shown there.
const CSV::device_def *LookPreview::BuildingAt(int step) const {
	auto *decoration = CSV::system_mall_home_decorate_def::Find(id);
	// Only steps upwards are held to the last level at which the decoration is displayed: from
	// 1200 a step of 1 gives 1300, level 4, which needs a disp_lvl of at least 4. A building
	// already beyond that level can still be shown and stepped down from.
	int next = device + step * DevicesALevel, level = (next - FirstDevice) / DevicesALevel + 1;
	return decoration && (step <= 0 || level <= decoration->disp_lvl()) ? CSV::device_def::Find(next) : nullptr;
}

void LookPreview::ShowBuilding(int step) {
	auto *row = BuildingAt(step);
	if (!row) return;
	// Must be set before the arrows are asked, for BuildingAt counts from it. When there was no
	// row, the method has returned and the building on view stays.
	device = row->id();
	At("Left")->Show(BuildingAt(-1));
	At("Right")->Show(BuildingAt(1));
	Put(node, "Picture", LoadSprite::GetDeviceSkin(Format("{0}_{1}", device, id)));
	SetText("Caption", DescFormat::GetDesc(row->device_name()));
}

void LookPreview::OnClickHomeSkinImage() {
	// The picture can be tapped for other types too, but only a home skin opens a large view.
	if (type != PropType::HomeSkin) return;
	if (auto large = Open<DisplayImagePanel>()) large->Init(LoadSprite::GetHomeSkin(id));
}
