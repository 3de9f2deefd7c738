#include "game/modes/expedition/causeway/OutMapMainPanel_Backup.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/buildings/crafting/DrugHousePanel.h"
#include "game/items/PropModule.h"
#include "game/items/using/HeartFood.h"
#include "game/login/SystemPanel.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "game/modes/expedition/bag/BagShelf.h"
#include "game/modes/expedition/causeway/BagDrag.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/save/GameInfoData.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/story/TaskDetails.h"
#include "game/tasks/story/TaskPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/mainscreen/popups/MainAttribInfoPanel.h"
#include "game/world/mainscreen/popups/PausePanel.h"
#include "game/world/mainscreen/popups/SurvivalDiaryPanel.h"
#include "tables/item_type_def.h"
#include "tables/maintask_def.h"
#include "tables/pet_def.h"

COMPONENT_NAME(OutMapMainPanel_Backup)
static const Screen::Of<OutMapMainPanel_Backup> screen({.isMap = true, .stays = true, .under = "MainPanel"});

static OutBackpack &Bag() { return GameInfoData::Me->outMapSystem->outBackpack; }

void OutMapMainPanel_Backup::Created() {
	Me = this;
	PetData::OutPetUp();
	BindButtons();
	PlaceCorners();
	ShowAttributes();
	ShowTaskList();
	ShowPetList();
	At("SmallBag")->SetLocalPos({Canvas::Size().x / 2 - 72, -60}); // until the player moves it
	bag = Find<BagShelf>("SmallBag/List/Shelf");
	bag->tapped = [this](const auto &item) { UseItem(item); };
	bag->ShowTabs();
	if (PlayerData::GetHero()->MoveState.MapID != HeroMoveState::LavaMap) return;
	for (const char *part : {"LeftUp/Vigor", "LeftUp/Food", "RightUp/Day", "RightUp/Temp", "RightUp/Weather"})
		At(part)->Show(false);
	At("LeftUp/BG")->SetSize({100, 103});
}

void OutMapMainPanel_Backup::BindButtons() {
	using Page = MainAttribInfoPanel;
	const struct {
		const char *button;
		int page;
	} Pages[] = {{"LeftUp/Hp", Page::Hp},      {"LeftUp/Vigor", Page::Vigour},      {"LeftUp/Food", Page::Food},
	             {"RightUp/Time", Page::Time}, {"RightUp/Temp", Page::Temperature}, {"RightUp/Weather", Page::Weather}};
	for (auto [button, page] : Pages)
		OnClick(button, [page] {
			if (auto info = Open<MainAttribInfoPanel>()) info->Init(page, OperationPlace::Normal);
		});
	OnClick("RightUp/Day", [] { Open<SurvivalDiaryPanel>(); });
	OnClick("LeftUp/Shop", [] {
		if (auto shop = Open<ShopPanel>()) shop->Init(1, 1, 0);
	});
	OnClick("RightUp/System", [] { Open<SystemPanel>(); });
	OnClick("RightUp/Pause", [] { Open<PausePanel>(); });
	OnClick("RightDown/Sleep", [] { LoadPanel::AddPanel("OutMapSleepPanel"); });
	OnClick("RightDown/Bonfire", [] {
		if (auto fire = Open<DrugHousePanel>()) fire->Init();
	});
	OnClick("RightDown/Bag", [] { Open<OutMapBagPanel>(); });
	OnClick("LeftDown/Pet", [] {
		if (auto list = Open<BuddyCabinListPanel>()) list->Init(IntoBuddyCabinListPanelType::野外副本, 0);
	});
	OnClick("LeftUp/TaskArrow", [this] { Fold("LeftUp/TaskList", "LeftUp/TaskArrow", "Up", "Down"); });
	OnClick("LeftDown/PetArrow", [this] { Fold("LeftDown/PetList", "LeftDown/PetArrow", "Left", "Right"); });
	OnClick("SmallBag/Icon", &OutMapMainPanel_Backup::OnClickSmallBag);
	At("SmallBag/Icon")->Add<BagDrag>();
}

void OutMapMainPanel_Backup::Fold(const char *list, const char *arrow, const char *shown, const char *folded) {
	NodeRef node = At(list);
	node->Show(!node->Shown());
	At(arrow)->Find<Image>("Image")->sprite =
	    LoadSprite::GetCommen(std::string("OutMapArrow_") + (node->Shown() ? shown : folded));
}

void OutMapMainPanel_Backup::PlaceCorners() {
	Vec2 corner = Canvas::Size() / 2 - Vec2{400, 189};
	At("LeftUp")->SetLocalPos({-corner.x, corner.y});
	At("LeftDown")->SetLocalPos({-corner.x, -corner.y});
	At("RightUp")->SetLocalPos({corner.x, corner.y});
	At("RightDown")->SetLocalPos({corner.x, -corner.y});
}

void OutMapMainPanel_Backup::Frame() {
	PlaceCorners();
	if (Screen::WorldStands()) return;
	ShowAttributes();
	ShowClock();
}

void OutMapMainPanel_Backup::ShowAttributes() {
	const HeroInfo &hero = *PlayerData::GetHero();
	const struct {
		const char *bar;
		int attribute;
		double value;
	} Bars[] = {{"LeftUp/Hp", Attributes::Hp, hero.Hp},
	            {"LeftUp/Vigor", Attributes::Vigour, hero.Vigor},
	            {"LeftUp/Food", Attributes::Food, hero.Food}};
	for (auto [bar, attribute, value] : Bars) {
		float most = Hero::GetHeroAttrib(attribute, true);
		At(bar)->Find<Image>("Image")->fill.amount = most > 0 ? float(value) / most : 0;
		At(bar)->Find<Text>("Num")->text = AsText(Truncate(value));
	}
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	Find<Image>("RightUp/Weather/Icon")->sprite = LoadSprite::GetMainPanel("Weather_" + AsText(world.WeatherID));
	SetText("RightUp/Temp/Text", world.Temperature_Out + "℃");
	SetText("RightUp/Day/Text", Format(Word(30), world.Day()));
}

/// It moves every ten minutes, and shows the time at once when the screen opens.
void OutMapMainPanel_Backup::ShowClock() {
	int now = PlayerData::GetWorldInfo()->Minute();
	if (minute >= 0 && now % 10 != 0) return;
	minute = now;
	SetText("RightUp/Time/Text",
	        TimeFormat::GetTimeFormat_1(PlayerData::GetWorldInfo()->TheWorldTimeLong, "时分", ":"));
}

// Tasks and companions

void OutMapMainPanel_Backup::ShowTaskList() {
	constexpr int Heading = 2539;
	SetText("LeftUp/Title", Word(Heading));
	if (const MainTaskInfo &main = *PlayerData::Me->mainTaskInfo; main.TaskState <= 3) AddTask(main, false);
	for (const auto &[id, task] : GameInfoData::Me->SideTaskDic)
		if (task->TipsState >= 1) AddTask(*task, true);
}

void OutMapMainPanel_Backup::AddTask(const MainTaskInfo &task, bool isSide) {
	if (!task.Row()) return;
	NodeRef item = PanelUtil::CloneObj(At("LeftUp/TaskList/Item"), At("LeftUp/TaskList/Scroll View/Viewport/Content"));
	item->At("Side")->Show(isSide);
	item->Find<Text>("Name")->text = DescFormat::GetDesc(task.Row()->task_name());
	PanelUtil::SetTextWithEllipsis(item->Find<Text>("Desc"), TaskDetails::InOneLine(task));
	item->Find<Button>("")->click.Add([] { Open<TaskPanel>(); });
}

void OutMapMainPanel_Backup::ShowPetList() {
	for (const auto &pet : Bag().petList) {
		auto *kind = pet->ID > 0 && pet->Hp > 0 ? CSV::pet_def::Get(pet->ID) : nullptr;
		NodeRef item = PanelUtil::CloneObj(At("LeftDown/PetList/Item"), At("LeftDown/PetList/List"));
		for (const char *part : {"Image", "Name"}) item->At(part)->Show(kind);
		if (!kind) continue;
		item->Find<Image>("Image")->sprite = LoadSprite::GetUnitPicture(kind->res_id());
		item->Find<Text>("Name")->text = DescFormat::GetDesc(kind->pet_name());
		item->Find<Button>("")->click.Add([] {
			if (auto list = Open<BuddyCabinListPanel>()) list->Init(IntoBuddyCabinListPanelType::野外副本, 0);
		});
	}
}

// The small bag

void OutMapMainPanel_Backup::OnClickSmallBag() {
	constexpr float Beside = 311;
	NodeRef list = At("SmallBag/List");
	list->Show(!list->Shown());
	if (!list->Shown()) return;
	list->SetLocalPos({At("SmallBag")->LocalPos().x > 0 ? -Beside : Beside, 0});
	FillBag();
}

void OutMapMainPanel_Backup::FillBag() { bag->Show(Bag().propList); }

void OutMapMainPanel_Backup::UseItem(const std::shared_ptr<PropInfo> &item) {
	constexpr int EnoughForToday = 1570;
	auto *type = CSV::item_type_def::Find(item->Type);
	if (!type || type->is_use() != 1) return;
	if (HeartFood::Is(item->Type, item->ID) && HeartFood::WasEatenToday(item->ID)) return Toast(EnoughForToday);
	if (PropModule::UseProp(*item, 1, OperationPlace::Normal)) Bag().DeleteProp(item, 1);
	FillBag();
}
