/*
 * Fills one window with the explanation of one value, chosen by a page number from 1 to 7. Init
 * stores page and place and calls Fill, which clears what another page left and hands over to the
 * page's own filler; pages 1 to 3 share FillHero and the list of items. Frame then renews just
 * what moves with time. ResetInfo works out the hero's states again and goes back through Init,
 * after an item was used or a reward or purchase came in.
 */
#include "game/world/mainscreen/popups/MainAttribInfoPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/IslandTime.h"
#include "game/app/text/Punctuation.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropModule.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/Aids.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/mainscreen/MainPanel.h"
#include "game/world/mainscreen/popups/LostHealth.h"
#include "game/world/mainscreen/popups/RestoringItems.h"
#include "game/world/mainscreen/state/WorldState.h"
#include "game/world/weather/WeatherMoudle.h"
#include "tables/day.h"
#include "tables/role_attribute_buff.h"
#include "tables/role_attribute_def.h"
#include "tables/season.h"
#include "tables/survive_role_attribute_buff.h"
#include "tables/weather.h"

#include <algorithm>
#include <cmath>

COMPONENT_NAME(MainAttribInfoPanel)
SCREEN(MainAttribInfoPanel, .taps = Screen::Guided)

Global<Ref<MainAttribInfoPanel>> MainAttribInfoPanel::Me;

static std::string InBrackets(const std::string &text) {
	// An empty text gets no brackets, so callers can pass a state without a name.
	return text.empty() ? "" : Word(Words::OpenBracket) + text + Word(Words::CloseBracket);
}
static WorldBaseInfo &World() { return *PlayerData::GetWorldInfo(); }

namespace {

/// A state of the hero, as the table of the present map describes it.
struct State {
	bool isShown = false;
	std::string name, effect, remedy;

	explicit State(int id) {
		// The same id is looked up in another table on a survival map, so a state can have other
		// texts there.
		if (PlayerData::GetHero()->MoveState.OnSurvivalMap())
			Read(CSV::survive_role_attribute_buff::Find(id));
		else
			Read(CSV::role_attribute_buff::Find(id));
	}

private:
	template<class Row> void Read(const Row *row) {
		// An id that the table lacks leaves isShown false and the texts empty; callers need no
		// check of their own.
		if (!row) return;
		isShown = row->is_disp() == 1;
		name = DescFormat::GetDesc(row->attri_buff_name());
		effect = DescFormat::GetDesc(row->effect_desc());
		remedy = DescFormat::GetDesc(row->clear_tips());
	}
};

/// World seconds until something ends that began at a saved time.
int64_t Left(const std::string &start, int64_t length) {
	// The start is saved as text, and one that cannot be read counts as 0. A start of 1000 with a
	// length of 3600 leaves 600 at world time 4000; at 5000 the sum is -400 and the result 0.
	return std::max<int64_t>(0, ReadInt64(start).value_or(0) + length - World().TheWorldTimeLong);
}

/// "06:30" for 6.5
std::string ClockText(float hour) {
	int whole = int(hour);
	// Minutes are cut off, not rounded: for 17.99 the rest is 0.99 hours or 59.4 minutes, shown as
	// 17:59.
	return TimeFormat::SetDoubleDigit(whole) + ":" + TimeFormat::SetDoubleDigit(int((hour - float(whole)) * 60));
}

} // namespace

void MainAttribInfoPanel::Created() {
	Me = this;
	// Both helpers sit on this panel's own node, so their paths, such as Prop and Lost, are looked
	// up in the same window.
	items = node->Add<RestoringItems>();
	lost = node->Add<LostHealth>();
	OnClick("Ret", &MainAttribInfoPanel::OnClickRet);
	Aids::given->Add(*this, [this](AdvertisementType) { ResetInfo(); });
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { ResetInfo(); });
	Uncovered::screens->Add(*this, [this] {
		// Before the first Init page is 0, and Fill would get to ShowNumber, which would then read
		// values[-1].
		if (page) Fill();
	});
}

void MainAttribInfoPanel::OnClickRet() { LoadPanel::ClosePanel(node); }

void MainAttribInfoPanel::Init(int AttribType, OperationPlace operationPlace) {
	static constexpr const char *Labels[] = {"", "生命", "精神", "饱食", "季节", "天气", "温度", "时间"};
	page = AttribType;
	place = operationPlace;
	// ResetInfo can be called by an event before the first Init; it then passes page 0 and ends
	// here.
	if (page < Hp || page > Time) return;
	Fill();
	TalkingDataMoudle::GameMonitorByKeyValuePair("个人状态", "个人状态点击", Labels[page]);
}

void MainAttribInfoPanel::Frame() {
	// IsHealed is true just once for a loss, so the whole page is filled again once and not in
	// each frame.
	if (page == Hp && LostHealth::IsHealed()) Fill();
	if (page >= Hp && page <= Food) ShowNumber();
	// Fill empties this line and FillHero does not write it, so the meals appear with the next
	// frame. They are listed anew each time because their minutes run down.
	if (page == Food) ShowMeals();
	if (page == Season) FillSeason();
	if (page == Weather) FillWeather();
	// Just the line with the clock; the hours of day and night below it are written by FillTime
	// when the page is filled.
	if (page == Time) FillClock();
}

void MainAttribInfoPanel::ResetInfo() {
	// The results of these four calls are dropped: they are made for their effect on the hero, and
	// have to come before Init, which draws his states.
	Hero::GetFoodState(-1);
	Hero::GetVigorState(-1);
	Hero::GetInterInjureState();
	Hero::GetOutInjureState();
	if (MainPanel::Me) MainPanel::Me->InitBuffHint();
	Init(page, place);
}

void MainAttribInfoPanel::Fill() {
	// Both arrays are indexed by page, with an unused entry for 0. An empty icon name means that
	// the page's filler sets the icon itself, as season and weather do.
	static constexpr int Titles[] = {0, 27, 28, 29, 39, 40, 38, 41};
	static constexpr const char *Icons[] = {"", "Hp_Full", "Vigor_Full", "Food_Full", "", "", "TempIcon", "TimeIcon"};
	SetText("Title", Word(Titles[page]));
	if (*Icons[page]) Find<Image>("Icon")->sprite = LoadSprite::GetMainPanel(Icons[page]);
	SetText("NextInfo", "");
	SetText("Hint", "");
	At("Prop")->Show(page <= Food);
	lost->Show(page == Hp);
	// Clears the entries of an earlier page, since season, weather and time list no states of
	// their own.
	ShowStates({});
	if (page <= Food) FillHero();
	if (page == Season) FillSeason();
	if (page == Weather) FillWeather();
	if (page == Temperature) FillTemperature();
	if (page == Time) FillTime();
	// Has to come last, because it measures the text that the fillers have written.
	FitFrame();
}

/// What has little to say has a low window.
void MainAttribInfoPanel::FitFrame() {
	constexpr float Width = 680, High = 560, AboveText = 136, BelowText = 44, OneState = 104, LeastText = 60;
	bool isShort = page == Season || page == Weather || page == Temperature;
	auto desc = Find<Text>("Desc");
	// An empty text is taken to mean that a state stands in its place, so the height of one entry
	// counts. On a short page that gives 136 + 104 + 44 = 284; a text 100 high gives 280, and one
	// of 20 is raised to 60 and gives 240.
	float text = desc->text.empty() ? OneState : std::max(desc->PreferredHeight(), LeastText);
	At("Ret")->Parent()->SetSize({Width, isShort ? AboveText + text + BelowText : High});
}

// The hero

int MainAttribInfoPanel::StateOfPage() const {
	const LifeAttribState &states = PlayerData::GetHero()->lifeAttribState;
	// Health has two injury states side by side and thus no single one: it gives 0 here, and
	// FillHero lists both.
	return page == Vigour ? states.VigorState : page == Food ? states.FoodState : 0;
}

/// It falls while he looks.
void MainAttribInfoPanel::ShowNumber() {
	const HeroInfo &hero = *PlayerData::GetHero();
	// In the order of the pages, which count from 1, hence page - 1 below. Callers have to keep
	// the pages after Food away from here.
	const double values[] = {hero.Hp, hero.Vigor, hero.Food};
	std::string number = Format("{0}/{1}", Truncate(values[page - 1]), Truncate(Hero::GetHeroAttrib(page, true)));
	SetText("Text", number + InBrackets(State(StateOfPage()).name));
}

/// What he has had that works for a while, and for how many minutes more.
void MainAttribInfoPanel::ShowMeals() {
	constexpr int StillWorks = 14860;
	std::vector<std::string> meals;
	// Meals whose time is over can still stand in the list and are passed over.
	for (PropAmplificationData &meal : PlayerData::GetHero()->PropAmplificationDatas)
		if (double left = Hero::MealLeft(meal); left > 0)
			meals.push_back(PropModule::GetPropName(meal.PropType, meal.PropID) + " " +
			                AsText(WholeMinutes(left) / 60) + std::string(Trim(Word(Words::MinutesUnit))));
	SetText("NextInfo", meals.empty() ? "" : Word(StillWorks) + Join(meals, Punctuation::Comma()));
}

void MainAttribInfoPanel::FillHero() {
	const LifeAttribState &states = PlayerData::GetHero()->lifeAttribState;
	int state = StateOfPage();
	ShowNumber();
	auto *row = CSV::role_attribute_def::Get(page);
	// Written before ShowStates, which empties it as soon as one state is shown. The other way
	// round both texts would stand there.
	SetText("Desc", row ? DescFormat::GetDesc(row->main_tips()) : "");
	if (page == Hp)
		ShowStates({states.Inner_injuryState, states.Outer_injuryState});
	else
		ShowStates({state});
	items->Init(page, place);
}

/// What the states do takes the place of the general text.
void MainAttribInfoPanel::ShowStates(const std::vector<int> &states) {
	NodeRef list = At("States");
	// The entries are clones that stay until they are removed; without this each refill would add
	// to them.
	for (const NodeRef &old : list->Children()) old->Remove();
	for (int id : states) {
		State state(id);
		// A hidden state adds no entry and leaves the general text standing.
		if (!state.isShown) continue;
		NodeRef entry = At("BuffInfo")->Clone(list);
		entry->Show(true);
		entry->Find<Image>("Image")->sprite = LoadSprite::GetLifeBuffIcon(id);
		entry->Find<Text>("Name")->text = state.name;
		entry->Find<Text>("Desc")->text = state.effect + "\n" + state.remedy;
		SetText("Desc", "");
	}
}

// The world

void MainAttribInfoPanel::FillSeason() {
	// Read at each call, and Frame calls this too, so a season that turns while the window is open
	// changes icon and texts.
	int id = World().SeasonID;
	Find<Image>("Icon")->sprite = LoadSprite::GetMainPanel("Season_" + AsText(id));
	auto *season = CSV::season::Get(id);
	if (!season) return;
	SetText("Text", DescFormat::GetDesc(season->season_name()));
	SetText("Desc", DescFormat::GetDesc(season->season_desc()));
	SetText("NextInfo", WeatherMoudle::GetNextSeasonHint());
}

void MainAttribInfoPanel::FillWeather() {
	constexpr int NoChange = 15000; // a text
	WorldBaseInfo &world = World();
	Find<Image>("Icon")->sprite = LoadSprite::GetMainPanel(WorldState::WeatherIcon());
	// An id of 0 means that no next weather is set. The present one is then entered as the next,
	// with its own duration, in the world's data itself and not just for this page.
	if (world.NextWeatherID == 0) {
		world.NextWeatherID = world.WeatherID;
		world.NextWeatherContinueTime = world.WeatherContinueTime;
	}
	auto *weather = CSV::weather::Get(world.WeatherID), *next = CSV::weather::Get(world.NextWeatherID);
	if (!weather || !next) return;
	// The duration is in hours, the clock in seconds: 6 hours are 21600. It is widened before the
	// multiplication, so that the product cannot overflow an int.
	int64_t left = Left(world.WeatherStartTime, int64_t(world.WeatherContinueTime) * 3600);
	// It changes with a full hour, which can come some seconds after that.
	std::string time = left > 0 ? Word(662) + IslandTime(left) : std::string();
	SetText("Text", DescFormat::GetDesc(weather->weather_name()) + InBrackets(time));
	SetText("Desc", DescFormat::GetDesc(weather->weather_desc()));
	// Compares the two rows by address. They are one row when the forecast repeats the present
	// weather, also after the fallback above.
	SetText("NextInfo", Word(661) + (next == weather ? Word(NoChange) : DescFormat::GetDesc(next->weather_name())));
}

void MainAttribInfoPanel::FillTemperature() {
	const HeroInfo &hero = *PlayerData::GetHero();
	const LifeAttribState &states = hero.lifeAttribState;
	// A heat state other than 0 goes first; otherwise the cold state is taken, which may be 0 as
	// well.
	int state = states.HightTempState ? states.HightTempState : states.DownTempState;
	bool isHome = HeroMoveState::IsHome(hero.MoveState.MapID);
	SetText("Text",
	        (isHome ? World().Temperature_Home : World().Temperature_Out) + "℃" + InBrackets(State(state).name));
	// Stands if the state is not shown; otherwise ShowStates replaces it.
	SetText("Desc", Word(37));
	ShowStates({state});
}

void MainAttribInfoPanel::FillTime() {
	FillClock();
	// His bed is at home, but beyond the fog he sleeps where he is.
	constexpr int OnTheIsland = 55, BeyondTheFog = 19300;
	SetText("Hint", Word(PlayerData::GetHero()->MoveState.OnSurvivalMap() ? BeyondTheFog : OnTheIsland));
	auto *season = CSV::season::Get(World().SeasonID);
	auto *day = CSV::day::Get(61), *night = CSV::day::Get(62);
	if (!season || !day || !night) return;
	// The hour in which the day begins is still night, as is the one in which it ends.
	std::string begin = ClockText(std::floor(season->day_time_begin()) + 1);
	// A day from 6.5 to 18.25 reads 07:00 to 19:00: floor gives 6 and 1 is added, ceil gives 19.
	// On full hours the two differ: a begin of 6.0 still becomes 07:00, while an end of 18.0 stays
	// 18:00.
	std::string end = ClockText(std::ceil(season->day_time_end()));
	bool isFelt = PlayerData::GetHero()->MoveState.MapID != MapIds::LavaMap; // what it costs stands in the second line
	auto part = [isFelt](const CSV::day &row, const std::string &from, const std::string &to) {
		// On the lava map this is cut at its first line break. Without a break find gives npos,
		// and substr keeps the whole text.
		std::string desc = DescFormat::GetDesc(row.day_desc());
		return DescFormat::GetDesc(row.day_name()) + Word(Words::Colon) + from + Word(54) + to + "\n" +
		       (isFelt ? desc : desc.substr(0, desc.find('\n')));
	};
	// The night runs between the same two hours the other way round, so the two parts leave no
	// gap.
	SetText("Desc", part(*day, begin, end) + "\n\n" + part(*night, end, begin));
}

// Runs in each frame of the time page and writes just its first line. A liveDay of 0 is shown as
// day 1, while the world's own day is taken as it is.
void MainAttribInfoPanel::FillClock() {
	// On an exploration map his days there count, and the first is the first.
	int day = place == OperationPlace::NewMap ? OutMapSystem::Instance->playerData.liveDay + 1 : World().Day();
	SetText("Text", Format(Word(Words::DayNumber), day) + "      " +
	                    TimeFormat::GetTimeFormat_1(World().TheWorldTimeLong, "时分", ":"));
}
