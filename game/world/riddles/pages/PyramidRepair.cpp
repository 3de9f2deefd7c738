/*
 * Applies the rules of mending a pyramid to a record that belongs to the caller. The record holds
 * the present point, the start time of its repair and the progress in percent; the state of every
 * point is derived from these. Of checks the rows and tidies the record, Start pays and sets the
 * start time, and FinishPoint gives the reward and moves on. Nothing here waits or ticks: the
 * caller polls SecondsLeft and calls FinishPoint when it falls below 0. The object keeps a pointer
 * to the record, which must outlive it.
 */
#include "game/world/riddles/pages/PyramidRepair.h"

#include "game/app/Log.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/pyramid_def.h"
#include "tables/repair_the_pyramid.h"
#include "tables/role_attribute_def.h"

namespace {

constexpr int AllRepaired = -1;

bool PunishmentIsTrue(int type, int para) {
	enum : int { Weather = 1, Season, Temperature };
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	switch (type) {
	case Weather: return world.WeatherID == para;
	case Season: return world.SeasonID == para;
	case Temperature: return ReadFloat(world.Temperature_Out) == float(para);
	default: return false;
	}
}

/// Gives what it took, as it is told.
std::string Punishment(int type, int para) {
	enum : int { Health = 1, Vigor, Food, TakesAll = -1 }; // as the attributes are numbered
	HeroInfo &hero = *PlayerData::GetHero();
	double taken = 0;
	auto take = [&](double has, void (*change)(double)) {
		// Takes no more than there is: 30 from a hero with 12 takes 12, and -1 takes everything.
		taken = para == TakesAll ? has : std::min(double(para), has);
		change(-taken);
	};
	if (type == Health) take(hero.Hp, Hero::ChangeHeroHp);
	if (type == Vigor) take(hero.Vigor, Hero::ChangeHeroVigor);
	if (type == Food) take(hero.Food, Hero::ChangeHeroFood);
	auto *attribute = CSV::role_attribute_def::Find(type);
	// Rounded up for the text, so a loss of 2.3 is told as 3.
	return attribute ? DescFormat::GetDesc(attribute->attribute_name()) + "-" + AsText(std::ceil(taken)) : "";
}

} // namespace

std::optional<PyramidRepair> PyramidRepair::Of(int id, PyramidData &data) {
	auto *row = CSV::pyramid_def::Get(id);
	if (!row) return std::nullopt;
	CSV::Ints points = row->repair_point_id();
	// Point() and the page's markers dereference these rows without a check, so a single missing
	// one rejects the whole pyramid.
	if (points.empty() || !std::all_of(points.begin(), points.end(), CSV::repair_the_pyramid::Get)) {
		Log::Error("pyramid_def {0}: its points are missing", id);
		return std::nullopt;
	}
	// A record of another pyramid, or one whose point is no longer in the list, starts again at
	// the first point.
	if (data.id != id || (data.RepairPointID != AllRepaired && !Util::ArrayContain(points, data.RepairPointID)))
		data = {.id = id, .RepairPointID = points[0]};
	return PyramidRepair(*row, data);
}

// Needs an unfinished pyramid, since AllRepaired stands for no point. Materials, Punish,
// SecondsLeft and FinishPoint share this condition.
const CSV::repair_the_pyramid &PyramidRepair::Point() const {
	return *CSV::repair_the_pyramid::Get(data->RepairPointID);
}

bool PyramidRepair::IsComplete() const { return data->RepairPointID == AllRepaired; }

PyramidRepair::State PyramidRepair::StateOf(int pointID) const {
	// Points are compared by id, so the ids of a pyramid must rise in the order of repair. With 12
	// as the present point, 11 is Repaired and 13 Locked. Completion is asked first because every
	// id is above -1.
	if (IsComplete() || pointID < data->RepairPointID) return State::Repaired;
	if (pointID > data->RepairPointID) return State::Locked;
	if (data->RepairStartTime > 0) return State::Running;
	const auto &point = Point();
	bool isOpen = PetData::UnLockConditionIsFinish(point.unlock_type(), point.unlock_para1(), point.unlock_para2(),
	                                               point.unlock_para3());
	return isOpen ? State::Buildable : State::Locked;
}

Costs PyramidRepair::Materials() const {
	return Costs::Of(Point().repair_auxiliary_type(), Point().repair_auxiliary_id(), Point().repair_auxiliary_num());
}

/// The row's text has a piece for each punishment, with "|" between them.
std::optional<std::string> PyramidRepair::Punish() const {
	constexpr int StruckOnPyramid = 2683;
	const auto &point = Point();
	auto pieces = Split(DescFormat::GetDesc(point.punishment_desc()), "|");
	std::optional<std::string> warning;
	for (int i = 0; i < point.punishment_condition_type().size(); i++) {
		if (!PunishmentIsTrue(point.punishment_condition_type()[i], point.punishment_condition_para1()[i])) continue;
		std::string taken = Punishment(point.punishment_type()[i], point.punishment_para1()[i]);
		// Several punishments can strike at once; their texts are joined, and a missing piece adds
		// only the line with the loss.
		warning = warning.value_or("") + (i < std::ssize(pieces) ? pieces[i] : "");
		*warning += "\n" + InRed(taken);
	}
	// Read after the losses, so the cause of death is set only if the hero has no health left.
	if (HeroInfo &hero = *PlayerData::GetHero(); warning && hero.Hp <= 0) hero.DeadInfo.Reason = Word(StruckOnPyramid);
	return warning;
}

void PyramidRepair::Start() {
	// Paying comes last, so nothing is taken for a point that is locked, running or already done.
	if (!IsComplete() && StateOf(data->RepairPointID) == State::Buildable && Materials().Pay())
		data->RepairStartTime = TimeFormat::GetNowSecondsTime();
}

// The row gives minutes: a repair of 10 that began 240 seconds ago has 360 left.
double PyramidRepair::SecondsLeft() const { return Point().time() * 60.0 - TimeFormat::Since(data->RepairStartTime); }

void PyramidRepair::FinishPoint() {
	const auto &point = Point();
	CSV::Ints points = row->repair_point_id();
	int next = int(std::distance(points.begin(), std::find(points.begin(), points.end(), point.id()))) + 1;
	bool isLast = next == points.size();
	data->RepairStartTime = 0;
	// With three points the progress goes 33, 66, 100; the last step is set outright because the
	// whole-number division would end at 99.
	data->RepairProgress = isLast ? 100 : next * (100 / points.size());
	data->RepairPointID = isLast ? AllRepaired : points[next];
	TalkingDataMoudle::GameEventMonitorNullPara("修金字塔节点_" + AsText(point.id()));
	// The point was fetched before the record moved on, so this is still the reward of the one
	// just finished.
	DropModule::AddDropProp(point.reward_type(), point.reward_para1(), point.reward_para2(), 1, true,
	                        DropPropWay::其他);
}
