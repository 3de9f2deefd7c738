/*
 * Lists the rows of one tab, skins or decorations, and previews the chosen one. ClickTips and
 * ClickID are the state that nearly every method reads: the tab decides which table, item type and
 * owned list an id belongs to, so the two must change together. Init rebuilds the list and ends in
 * Select, which draws the preview. Use and Default write through the pointer from ChoiceFor
 * straight into the player's SkinInfo, and AfterChange then redraws the home, if it is open, and
 * this screen.
 */
#include "game/home/yard/HomeAdornmentPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/HomeFunctionPanel.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/FunctionBuild.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/DisplayImagePanel.h"
#include "game/ui/widgets/Tabs.h"
#include "tables/device_def.h"
#include "tables/system_mall_home_decorate_def.h"
#include "tables/system_mall_home_skin_def.h"

COMPONENT_NAME(HomeAdornmentPanel)
SCREEN(HomeAdornmentPanel, .world = Screen::SlowAsMenu)

using Decoration = CSV::system_mall_home_decorate_def;
using Skin = CSV::system_mall_home_skin_def;

namespace {

enum {
	BeforeTabNames = 440,
	NothingHere = 460,
	TakeOff = 461,
	Default = 463,
	SkinNotOwned = 467,
	SkinOn = 468,
	SkinOff = 469,
	DecorationNotOwned = 470,
	DecorationOn = 471,
	DecorationOff = 472,
	InUse = 479,
	SoldInShop = 612,
	AboutLooks = 2481
};
// Skins, tab 1, are on shelf 3, and decorations, tab 2, on shelf 4.
constexpr int BeforeShelves = 2; ///< the shop's shelves by our tabs

template<class Row> std::string InfoOf(const Row &row) {
	return Word(Words::About) + DescFormat::GetDesc(row.desc()) + "\n" + Word(Words::Effect) +
	       DescFormat::GetDesc(row.function_desc());
}

/// The level that the player has of a building, or its first.
int DeviceOf(int deviceType) {
	// What the player has built comes first; otherwise the first row of that type in table order
	// stands in. A type without rows gives 0.
	if (auto *build = BuildGenerate::GetFunctionBuildByType(deviceType)) return build->ID;
	for (const auto &row : CSV::device_def::ms_table)
		if (row.device_type() == deviceType) return row.id();
	return 0;
}

int LevelOf(int device) {
	constexpr int FirstDevice = 1000;
	// The ids of one level form a block, and the division drops the place within it: every id from
	// 1000 up to the next block is level 1.
	return (device - FirstDevice) / BuildGenerate::IdsOfLevel + 1;
}

} // namespace

void HomeAdornmentPanel::Created() {
	list = At("Scroll View/Viewport/Content");
	for (int tab : {Skins, Decorations}) {
		SetText(Format("Tips/{0}/Text", tab), Word(BeforeTabNames + tab));
		OnClick(Format("Tips/{0}", tab), [this, tab] {
			ClickTips = tab;
			// An id of the other tab means nothing here; 0 lets AddItem choose the first row.
			ClickID = 0;
			Init();
			Find<Scroll>("Scroll View")->SetPosition({0, 1});
		});
	}
	SetText("Info/GoToShop/Text", Word(Words::ToTheShop));
	SetText("Info/Default/Text", Word(Default));
	SetText("Info/Caption", Word(SoldInShop));
	SetText("Hint", Word(AboutLooks));
	OnClick("Info/Use", &HomeAdornmentPanel::OnClickUse);
	OnClick("Info/Default", &HomeAdornmentPanel::OnClickDefault);
	OnClick("Info/Device/Left", [this] { StepLevel(-1); });
	OnClick("Info/Device/Right", [this] { StepLevel(1); });
	OnClick("Info/GoToShop",
	        [this] { ShopPanel::OpenAt(ShopPanel::Looks, BeforeShelves + ClickTips, ItemType(), ClickID); });
	OnClick("Info/Picture", [this] {
		if (auto view = Open<DisplayImagePanel>()) view->Init(LoadSprite::GetHomeSkin(ClickID));
	});
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

int HomeAdornmentPanel::ItemType() const { return ClickTips == Skins ? PropType::HomeSkin : PropType::HomeDecoration; }

bool HomeAdornmentPanel::IsOwned(int id) const {
	auto has = [&](const auto &owner) {
		// Either record is enough: the one in the save's GProperty or the one in the player's shop
		// info.
		return Util::ArrayContain(ClickTips == Skins ? owner.HomeSkinList : owner.HomeDecorateList, id);
	};
	return has(FileSaveData::Me->GProperty) || has(*PlayerData::Me->ThisFileShopInfo);
}

int *HomeAdornmentPanel::ChoiceFor(int id) const {
	SkinInfo &chosen = *PlayerData::Me->THisSkinInfo;
	// The pointer leads into the live SkinInfo, so a write through it is the choice itself. All
	// skins share one place, while decorations have one for the bed and one for the crystal.
	if (ClickTips == Skins) return &chosen.HomeSkinID;
	auto *row = Decoration::Find(id);
	int device = row ? row->decorate_to_device_type() : 0;
	return device == DeviceType::Bed ? &chosen.BedSkin : device == DeviceType::Crystal ? &chosen.CrystalSkin : nullptr;
}

bool HomeAdornmentPanel::IsInUse(int id) const { return ChoiceFor(id) && *ChoiceFor(id) == id; }

// The list

void HomeAdornmentPanel::Init() {
	for (int tab : {Skins, Decorations})
		Find<Image>(Format("Tips/{0}", tab))->sprite = LoadSprite::GetCommen(tab == ClickTips ? "TagBG_2" : "TagBG_1");
	SetText("Title", Word(BeforeTabNames + ClickTips));
	Util::RemoveChildren(list);
	if (ClickTips == Skins)
		for (const Skin &row : Skin::ms_table) AddItem(row.id());
	else
		for (const Decoration &row : Decoration::ms_table) AddItem(row.id());
	// A ClickID that was set before survives the rebuild, so the same item stays chosen after a
	// change. With an empty table it is still 0, and Select shows that there is nothing.
	Select(ClickID);
}

void HomeAdornmentPanel::AddItem(int id) {
	// The first item added becomes the chosen one when none is.
	if (ClickID == 0) ClickID = id;
	NodeRef item = Util::CloneObj(At("Item"), list);
	// The name carries the id: Frame and Select read it back to know which item they have.
	item->name = AsText(id);
	item->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(ItemType(), id, -1);
	item->Find<Text>("Name")->text = PropModule::GetPropName(ItemType(), id);
	item->Find<Text>("Hint")->text = IsInUse(id) ? Word(InUse) : "";
	item->At("Lock")->Show(!IsOwned(id));
	item->Get<Button>()->click.Add([this, id] { Select(id); });
}

/// What is bought while this screen waits behind the shop unlocks at once.
void HomeAdornmentPanel::Frame() {
	for (const NodeRef &item : list->Children()) item->At("Lock")->Show(!IsOwned(ToInt(item->name)));
	// The buttons depend on ownership as well, so they follow a purchase in the same frame as the
	// locks.
	if (ClickID > 0) ShowWay();
}

void HomeAdornmentPanel::Select(int id) {
	ClickID = id;
	for (const NodeRef &item : list->Children())
		item->Get<Image>()->sprite = LoadSprite::GetCommen(item->name == AsText(id) ? "ShopClick_2" : "ShopClick_1");
	At("Info")->Show(id > 0);
	SetText("Null", id > 0 ? "" : Word(NothingHere));
	// The preview looks up the row and dereferences it, so it must not run for 0.
	if (id > 0) ShowPreview();
}

// The preview

void HomeAdornmentPanel::ShowPreview() {
	SetText("Info/Name", PropModule::GetPropName(ItemType(), ClickID));
	SetText("Info/Use/Text", Word(IsInUse(ClickID) ? TakeOff : Words::Use));
	const int *choice = ChoiceFor(ClickID);
	// Going back to the default makes sense only while something is chosen, be it this item or
	// another that shares its place.
	ShowAsReady(At("Info/Default"), choice && *choice != 0);
	ShowWay();
	At("Info/Picture")->Show(ClickTips == Skins);
	At("Info/Device")->Show(ClickTips == Decorations);
	if (ClickTips == Skins) {
		SetText("Info/Desc", InfoOf(*Skin::Find(ClickID)));
		Find<Image>("Info/Picture")->sprite = LoadSprite::GetHomeSkinView(ClickID);
	} else {
		SetText("Info/Desc", InfoOf(*Decoration::Find(ClickID)));
		// The preview of a decoration starts at the level the player has, and StepLevel moves on
		// from there.
		shownDevice = DeviceOf(Decoration::Find(ClickID)->decorate_to_device_type());
		ShowDevice();
	}
}

/// To the shop, or into use.
void HomeAdornmentPanel::ShowWay() {
	bool isOwned = IsOwned(ClickID), isUsable = isOwned || IsInUse(ClickID);
	At("Info/Caption")->Show(!isOwned);
	ShowAsMain(At("Info/Use"), isUsable);
	ShowAsReady(At("Info/Use"), isUsable);
	ShowAsMain(At("Info/GoToShop"), !isOwned);
}

void HomeAdornmentPanel::ShowDevice() {
	auto *row = CSV::device_def::Find(shownDevice);
	At("Info/Device")->Show(row);
	if (!row) return;
	// The picture is named by building and decoration: row 1000 with decoration 7 is "1000_7".
	Find<Image>("Info/Device/Image")->sprite = LoadSprite::GetDeviceSkin(Format("{0}_{1}", shownDevice, ClickID));
	SetText("Info/Device/Name", DescFormat::GetDesc(row->device_name()));
	At("Info/Device/Left")->Show(DeviceBeside(-1));
	At("Info/Device/Right")->Show(DeviceBeside(1));
}

/// 0 where there is no such level, or it looks as without the decoration.
int HomeAdornmentPanel::DeviceBeside(int by) const {
	int level = LevelOf(shownDevice) + by, next = shownDevice + by * BuildGenerate::IdsOfLevel;
	// Only steps upwards are held to disp_lvl. With a disp_lvl of 3, level 4 cannot be reached
	// from 3, but a building that already stands at 5 can be stepped back to 4. Level 0 ends the
	// way down.
	bool isShown = level >= 1 && (by < 0 || level <= Decoration::Find(ClickID)->disp_lvl());
	return isShown && CSV::device_def::Find(next) ? next : 0;
}

void HomeAdornmentPanel::StepLevel(int by) {
	// At either end DeviceBeside gives 0, and the shown level stays.
	if (int next = DeviceBeside(by)) shownDevice = next;
	ShowDevice();
}

// Choosing

void HomeAdornmentPanel::OnClickUse() {
	// Whether it was in use is noted before the write, because IsInUse would answer differently
	// afterwards and the toast needs the old state.
	bool isSkin = ClickTips == Skins, wasInUse = IsInUse(ClickID);
	// A skin in use may be taken off even when it is not owned.
	if (!IsOwned(ClickID) && !(isSkin && wasInUse)) return Toast(isSkin ? SkinNotOwned : DecorationNotOwned);
	int *choice = ChoiceFor(ClickID);
	if (!choice) return;
	*choice = wasInUse ? 0 : ClickID;
	Toast(isSkin ? (wasInUse ? SkinOff : SkinOn) : (wasInUse ? DecorationOff : DecorationOn));
	AfterChange();
}

void HomeAdornmentPanel::OnClickDefault() {
	if (int *choice = ChoiceFor(ClickID)) *choice = 0;
	AfterChange();
}

void HomeAdornmentPanel::AfterChange() {
	// This screen can be open without the home behind it.
	if (HomeFunctionPanel::Me) {
		HomeFunctionPanel::Me->SetHomeMap();
		HomeFunctionPanel::Me->InitBuildList();
	}
	Init();
}
