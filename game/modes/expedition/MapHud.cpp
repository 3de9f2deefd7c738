/*
 * Draws what lies over an expedition map and keeps it up to date. Created binds the buttons and
 * fills the parts once; after that Frame places the corners anew and, while the world runs, calls
 * Refresh about twice a second. Refresh has the companions' cells rebuilt only when their list has
 * changed, and leaves the building to ShowPets of the derived class. The small bag shows the
 * propList of OutMapSystem's backpack; a tap goes to UseItem, which fills the shelf again after a
 * use.
 */
#include "game/modes/expedition/MapHud.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/SetLanguage.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropModule.h"
#include "game/items/using/HeartFood.h"
#include "game/items/using/PropUsing.h"
#include "game/login/SystemPanel.h"
#include "game/modes/expedition/BagShelf.h"
#include "game/modes/expedition/OutBackpack.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "game/modes/expedition/bag/BagDrag.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/shop/mall/ShopPanel.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/story/TaskDetails.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/WayOut.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/mainscreen/popups/MainAttribInfoPanel.h"
#include "game/world/mainscreen/popups/PausePanel.h"
#include "game/world/mainscreen/popups/SurvivalDiaryPanel.h"
#include "game/world/mainscreen/state/WorldState.h"
#include "tables/item_type_def.h"
#include "tables/maintask_def.h"
#include "tables/pet_def.h"

#include <algorithm>

void MapHud::Created() {
	BindButtons();
	PlaceCorners();
	Refresh();
	At("SmallBag")->SetLocalPos({Canvas::Size().x / 2 - 50, At("SmallBag")->LocalPos().y}); // until he moves it
	bag = Find<BagShelf>("SmallBag/List/Shelf");
	bag->tapped = [this](const auto &item) { // it stays open while others use up what it shows
		std::ranges::count(OutMapSystem::Instance->outBackpack.propList, item) ? UseItem(item) : FillBag();
	};
	// A closed bag needs nothing here, since OnClickSmallBag fills it on opening.
	Uncovered::screens->Add(*this, [this] {
		if (At("SmallBag/List")->Shown()) FillBag();
	});
	bag->ShowTabs();
	node->Add<OpenPart>()->close = [this] { return ClosePart(); };
	// The name is copied into the lambda, because AddPanel needs it after this panel has been
	// closed.
	SetLanguage::changed->Add(*this, [panel = node->name] { // its captions stand in its layout
		LoadPanel::ClosePanel(panel);
		LoadPanel::AddPanel(panel);
	});
	// What follows is for the lava map alone, so anything meant for other maps too belongs above
	// this return.
	if (PlayerData::GetHero()->MoveState.MapID != MapIds::LavaMap) return;
	for (const char *part : {"LeftUp/Vigor", "LeftUp/Food", "RightUp/Day", "RightUp/Temp", "RightUp/Weather"})
		At(part)->Show(false);
	At("LeftUp/BG")->SetSize({100, 103});
}

void MapHud::BindButtons() {
	using Page = MainAttribInfoPanel;
	const struct {
		const char *button;
		int page;
	} Pages[] = {{"LeftUp/Hp", Page::Hp},      {"LeftUp/Vigor", Page::Vigour},      {"LeftUp/Food", Page::Food},
	             {"RightUp/Time", Page::Time}, {"RightUp/Temp", Page::Temperature}, {"RightUp/Weather", Page::Weather}};
	for (auto [button, page] : Pages)
		OnClick(button, [this, page] {
			// Place is asked at the tap, so the override of a derived class counts.
			if (auto info = Open<MainAttribInfoPanel>()) info->Init(page, Place());
		});
	OnClick("RightUp/Day", &MapHud::OnClickDay);
	OnClick("LeftUp/Shop", [] {
		if (auto shop = Open<ShopPanel>()) shop->Init(1, 1, 0);
	});
	OnClick("RightUp/System", [] { Open<SystemPanel>(); });
	OnClick("RightUp/Pause", [] { Open<PausePanel>(); });
	OnClick("LeftUp/TaskArrow", [this] { Fold("LeftUp/TaskList", "LeftUp/TaskArrow", "Up", "Down"); });
	OnClick("SmallBag/Icon", &MapHud::OnClickSmallBag);
	At("SmallBag/Icon")->Add<BagDrag>();
}

void MapHud::OnClickDay() { Open<SurvivalDiaryPanel>(); }

void MapHud::Fold(const char *list, const char *arrow, const char *shown, const char *folded) {
	NodeRef node = At(list);
	node->Show(!node->Shown());
	At(arrow)->Find<Image>("Image")->sprite =
	    LoadSprite::GetCommen(std::string("OutMapArrow_") + (node->Shown() ? shown : folded));
}

void MapHud::PlaceCorners() {
	// The corners sit in the middle on a canvas of 800 by 378 and move out by half of what is
	// added: 1280 by 720 gives 240 and 171.
	Vec2 corner = Canvas::Size() / 2 - Vec2{400, 189};
	At("LeftUp")->SetLocalPos({-corner.x, corner.y});
	At("LeftDown")->SetLocalPos({-corner.x, -corner.y});
	At("RightUp")->SetLocalPos({corner.x, corner.y});
	At("RightDown")->SetLocalPos({corner.x, -corner.y});

	// The small bag keeps its distance from the nearer side of a window that changes.
	if (Vec2 before = std::exchange(placedFor, Canvas::Size()); before != Vec2() && before != placedFor) {
		Vec2 place = At("SmallBag")->LocalPos(), room = (placedFor - At("SmallBag/Icon")->Size()) / 2;
		// From a width of 1000 to 1200, a bag at 400 goes to 500 and one at -400 to -500, both
		// still 100 from their side.
		place.x += (placedFor.x - before.x) / (place.x > 0 ? 2 : -2);
		// The clamp keeps the whole icon inside a window that has shrunk.
		At("SmallBag")->SetLocalPos({std::clamp(place.x, -room.x, room.x), std::clamp(place.y, -room.y, room.y)});
	}

	// What is in the small bag lies beside it, wherever he has moved it, and on the screen.
	constexpr float Beside = 348;
	// This bag is a position and hides the member of the same name.
	Vec2 bag = At("SmallBag")->LocalPos(), most = (Canvas::Size() - At("SmallBag/List")->Child(0)->Size()) / 2;
	Vec2 list{std::clamp(bag.x + (bag.x > 0 ? -Beside : Beside), -most.x, most.x), std::clamp(bag.y, -most.y, most.y)};
	// The list is a child of the small bag, so its place on the screen is turned into one relative
	// to it: with the bag at 300 and enough room, the list stands at -48, which is -348 from the
	// bag.
	At("SmallBag/List")->SetLocalPos(list - bag);
}

void MapHud::Frame() {
	constexpr float Often = 0.5f;
	PlaceCorners();
	bool stood = std::exchange(stands, Screen::WorldStands());
	// Without this the bars would stay as they were until the clock runs again, since the next
	// line returns while it stands.
	if (stands && !stood) ShowAttributes(); // what has stopped it may have cost him something, or his life
	// The first test also keeps the timer from growing while the world stands.
	if (stands || (timer += Clock::Step()) < Often) return;
	timer = 0;
	Refresh();
}

void MapHud::Refresh() {
	ShowAttributes();
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	constexpr int64_t Tens = 600; // seconds: nobody looks at single minutes here
	// 3725 seconds, 1:02, become 3600 and show as 1:00.
	int64_t time = world.TheWorldTimeLong / Tens * Tens;
	SetText("RightUp/Time/Text", TimeFormat::GetTimeFormat_1(time, "时分", ":"));

	std::vector<int> now;
	for (const auto &pet : OutMapSystem::Instance->outBackpack.petList) now.push_back(pet->Hp > 0 ? pet->ID : 0);
	// The order of the companions counts too. Anything that has to be done at each refresh must
	// stand above this return.
	if (now == companions) return;
	companions = std::move(now);
	// AddPet only appends cells, so the old ones have to go first.
	for (const NodeRef &cell : At("LeftDown/PetList/List")->Children()) cell->Remove();
	ShowPets();
}

int MapHud::Day() const { return PlayerData::GetWorldInfo()->Day(); }

void MapHud::ShowAttributes() {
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
		// A highest value of 0 gives an empty bar rather than a division by zero.
		At(bar)->Find<Image>("Image")->fill.amount = most > 0 ? float(value) / most : 0;
		// A fraction is cut off, and a value below 0 shows as 0.
		At(bar)->Find<Text>("Num")->text = AsText(std::max(0, Truncate(value)));
	}
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	Find<Image>("RightUp/Weather/Icon")->sprite = LoadSprite::GetMainPanel(WorldState::WeatherIcon());
	SetText("RightUp/Temp/Text", world.Temperature_Out + "℃");
	SetText("RightUp/Day/Text", Format(Word(Words::DayNumber), Day()));
}

// Tasks and companions

void MapHud::BeginTasks() {
	constexpr int Heading = 2539;
	SetText("LeftUp/Title", Word(Heading));
	for (const NodeRef &item : At("LeftUp/TaskList/Scroll View/Viewport/Content")->Children()) item->Remove();
}

NodeRef MapHud::AddTask(const MainTaskInfo &task, bool isSide) {
	if (!task.Row()) return {};
	NodeRef item = PanelUtil::CloneObj(At("LeftUp/TaskList/Item"), At("LeftUp/TaskList/Scroll View/Viewport/Content"));
	item->At("Side")->Show(isSide);
	if (!isSide) { // without that mark the name begins above the text
		constexpr float Mark = 22;
		// 22 wider and 11 to the left: for a box placed by its middle the right end stays, and the
		// left one moves by the full 22.
		item->At("Name")->size.x += Mark;
		item->At("Name")->offset.x -= Mark / 2;
	}
	item->At("RedPoint")->Show(task.TaskState == MainTaskInfo::Done);
	item->Find<Text>("Name")->text = DescFormat::GetDesc(task.Row()->task_name());
	auto [what, progress] = TaskDetails::InOneLine(task);
	auto desc = item->Find<Text>("Desc");
	auto fitsInALine = [&](const std::string &text) {
		desc->text = text;
		return desc->PreferredWidth() <= desc->node->Size().x;
	};
	// If the description fits alone but not with its progress, the two leading spaces become a
	// line break, so that "  3/5" moves whole to the second line.
	if (progress.starts_with("  ") && fitsInALine(what) && !fitsInALine(what + progress))
		progress.replace(0, 2, "\n"); // rather than in two halves
	PanelUtil::SetTextWithEllipsis(desc, what, progress);
	return item;
}

void MapHud::AddPet(const Pet &pet, std::function<void()> tapped) {
	// No companion, a fallen one and an ID without a row come out the same: null, hence the empty
	// cell without a tap.
	auto *kind = pet.ID > 0 && pet.Hp > 0 ? CSV::pet_def::Get(pet.ID) : nullptr;
	NodeRef item = PanelUtil::CloneObj(At("LeftDown/PetList/Item"), At("LeftDown/PetList/List"));
	for (const char *part : {"Image", "Name"}) item->At(part)->Show(kind);
	item->At("Nobody")->Show(!kind);
	if (!kind) return;
	item->Find<Image>("Image")->sprite = LoadSprite::GetUnitPicture(kind->res_id());
	item->Find<Image>("Image")->color = PetData::GetPetColor(pet.awakenLv);
	item->Find<Text>("Name")->text = DescFormat::GetDesc(kind->pet_name());
	item->Find<Button>("")->click.Add(std::move(tapped));
}

// The small bag

void MapHud::OnClickSmallBag() {
	NodeRef list = At("SmallBag/List");
	list->Show(!list->Shown());
	if (list->Shown()) FillBag();
}

bool MapHud::ClosePart() {
	// Has to be read before CloseBag hides the list.
	bool wasOpen = At("SmallBag/List")->Shown();
	CloseBag();
	return wasOpen;
}

void MapHud::FillBag() { bag->Show(OutMapSystem::Instance->outBackpack.propList); }

void MapHud::UseItem(const std::shared_ptr<PropInfo> &item) {
	constexpr int NotNeeded = 6602;
	auto *type = CSV::item_type_def::Find(item->Type);
	if (!type || type->is_use() != 1) return;
	if (HeartFood::Is(item->Type, item->ID) && HeartFood::WasEatenToday(item->ID)) return Toast(Words::EnoughForToday);
	if (!PropUsing::IsOfUse(item->Type, item->ID)) return Toast(NotNeeded);
	// The item leaves the bag only if its use succeeded; the refusals above cost nothing.
	if (PropModule::UseProp(*item, 1, Place())) OutMapSystem::Instance->outBackpack.DeleteProp(item, 1);
	FillBag();
}
