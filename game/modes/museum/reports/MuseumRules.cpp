#include "game/modes/museum/reports/MuseumRules.h"

#include "game/app/Log.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropInfo.h"
#include "game/modes/museum/Museum.h"
#include "tables/museum_resource_machine.h"

#include <algorithm>

namespace Museum {

/// The service counts in UTC, the game's clock is that of UTC+8.
static constexpr int64_t Zone = 28800;

int64_t SecondsLeft(int64_t startMilliseconds, int64_t seconds) {
	if (startMilliseconds <= 0) return 0;
	return std::max<int64_t>(0, startMilliseconds / 1000 + Zone + seconds - int64_t(TimeFormat::GetNowSecondsTime()));
}

/// Whether an object has all of these; the first that is missing is logged.
static bool HasAll(const Json &object, std::initializer_list<const char *> keys) {
	for (const char *key : keys)
		if (!object[key].IsNumber() && !object[key].IsText()) {
			Log::Error("the museum's answer lacks {0}", key);
			return false;
		}
	return true;
}

bool MuseumConfig::Init(const Json &config) {
	if (!HasAll(config, {"bindFileCD"})) return false;
	bindFileCD = config["bindFileCD"].Int();
	return isInit = true;
}

bool MuseumBaseInfo::Init(const Json &info) {
	if (!info.IsObject()) return false;
	weekIntegrate = info["weekScore"].Int(weekIntegrate);
	monthIntegrate = info["monthScore"].Int(monthIntegrate);
	bindFileID = info["bindFileID"].Int(bindFileID);
	bindTime = info["bindTime"].Int64(bindTime);
	return true;
}

int64_t MuseumBaseInfo::GetSurplusBindTime() const {
	return SecondsLeft(bindTime, Museum::Instance->museumConfig.bindFileCD * int64_t(3600));
}

std::string MuseumBaseInfo::GetSurplusBindTimeString() const {
	int64_t left = GetSurplusBindTime();
	return left < 1
	           ? ""
	           : TimeFormat::GetTimeFormat_3(left, TimeUnit::Hour | TimeUnit::Minute | TimeUnit::Second, "", 2, false);
}

int64_t MuseumResourceMachine::ResourceMachine::GetSurplusTime() const {
	if (updateTime <= 0 || IsFull()) return 0;
	double next = double(updateTime) + outputInterval * 60000.0;
	return std::max<int64_t>(0, int64_t(next - TimeFormat::GetNowSecondsTime() * 1000));
}

std::string MuseumResourceMachine::ResourceMachine::GetSurplusTimeString() const {
	int64_t left = GetSurplusTime() / 1000;
	return left < 1 ? "" : TimeFormat::SetDoubleDigit(left / 60 % 60) + ":" + TimeFormat::SetDoubleDigit(left % 60);
}

const CSV::museum_resource_machine *MuseumResourceMachine::ResourceMachine::Row() const {
	for (const CSV::museum_resource_machine &row : CSV::museum_resource_machine::ms_table)
		if (row.resource_machine_id() == ID && row.lv() == lv) return &row;
	return nullptr;
}

Records<PropInfo> MuseumResourceMachine::ResourceMachine::Goods() const {
	Records<PropInfo> goods;
	auto *row = Row();
	if (!row || row->output_interval() < 1) return goods;
	for (int i = 0; i < row->output_type().size(); i++) {
		int count = NumFormat::Count(int64_t(outputTime) * row->output_num()[i] / row->output_interval());
		if (row->output_type()[i] > 0)
			goods.push_back(std::make_shared<PropInfo>(
			    PropInfo{.ID = row->output_id()[i], .Type = row->output_type()[i], .Num = count}));
	}
	return goods;
}

void MuseumResourceMachine::Init(const Json &machines) {
	for (auto &[name, machine] : machines.Members())
		if (name.find("resource_") != std::string::npos) InitResourceMachine(machine);
	time = int64_t(TimeFormat::GetNowSecondsTime());
}

void MuseumResourceMachine::InitResourceMachine(const Json &machine) {
	if (!HasAll(machine, {"ID", "lv", "updateTime", "outputTime"})) return;
	ResourceMachine next{.ID = machine["ID"].Int(),
	                     .lv = machine["lv"].Int(),
	                     .updateTime = machine["updateTime"].Int64() + Zone * 1000,
	                     .outputTime = machine["outputTime"].Int()};
	auto *row = next.Row();
	if (!row || row->output_interval() < 1 || row->max_time() < 1)
		return Log::Error("the museum's machine {0} has no sound row for level {1}", next.ID, next.lv);
	next.maxOutputTime = row->max_time();
	next.outputInterval = row->output_interval();
	auto old = std::ranges::find(resourceMachineList, next.ID, &ResourceMachine::ID);
	if (old == resourceMachineList.end())
		resourceMachineList.push_back(next);
	else
		*old = next;
}

const MuseumResourceMachine::ResourceMachine *MuseumResourceMachine::GetResourceMachine(int ID) const {
	auto found = std::ranges::find(resourceMachineList, ID, &ResourceMachine::ID);
	return found == resourceMachineList.end() ? nullptr : &*found;
}

bool MuseumResourceMachine::NeedUpdate() const {
	int64_t age = int64_t(TimeFormat::GetNowSecondsTime()) - time;
	return age > 15 || age < 0;
}

}
