/*
 * Runs the buildings that produce items over time, on the records kept in the player's save.
 * UpdateOutput finds those whose wait is over, rolls for each product, stores what fits and
 * restarts the clock; Collect later empties a store into the player's hands. Level and table row
 * are checked together in RowOf, on which products, interval and progress all rest, so an unknown
 * building yields nothing and stands at 0.
 */
#include "game/home/strengthen/OutPutBuildModule.h"

#include "engine/base/Random.h"
#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/app/GameCDManager.h"
#include "game/app/text/NumFormat.h"
#include "game/home/strengthen/GameStrengthenInfo.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/save/PlayerData.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/home_strengthen_function_def.h"

using Row = CSV::home_strengthen_function_def;

namespace {

constexpr int Certain = 10000;

RecordMap<OutputBuildInfo> &Buildings() { return PlayerData::Me->GStregthen->OutputBuildInfoDic; }
int64_t Now() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }

/// Null for a building that the table does not know, or not at its level.
const Row *RowOf(const OutputBuildInfo &build) {
	// The level is used directly as an index. Only produce_time is measured here, so the material
	// columns must be at least as long.
	auto *row = Row::Find(build.ID);
	if (row && build.Lv >= 0 && build.Lv < row->produce_time().size()) return row;
	ReportOnce(Format("no level {0} of output building {1}", build.Lv, build.ID));
	return nullptr;
}

/// World seconds since the last production, and from one to the next.
float Waited(const OutputBuildInfo &build) { return float(double(Now()) - ReadDouble(build.LastGetTime).value_or(0)); }
float Wait(const OutputBuildInfo &build) {
	// TimeSpeed turns the interval into world seconds: 60 at a speed of 10 is a wait of 600.
	return OutPutBuildModule::Interval(build) * float(PlayerData::GetWorldInfo()->TimeSpeed);
}

} // namespace

OutputBuildInfo *OutPutBuildModule::Find(int buildID) {
	auto *build = Buildings().Find(AsText(buildID));
	return build ? build->get() : nullptr;
}

OutputBuildInfo *OutPutBuildModule::CreateOutputBuild(int buildID) {
	if (!Row::Find(buildID)) return nullptr;
	// It starts at level 1 with the present as its last production, so the first goods take a full
	// wait.
	Buildings().Add(AsText(buildID), std::make_shared<OutputBuildInfo>(OutputBuildInfo{buildID, 1, AsText(Now())}));
	return Find(buildID);
}

std::vector<OutPutBuildModule::Product> OutPutBuildModule::Products(const OutputBuildInfo &build) {
	std::vector<Product> products;
	auto add = [&, lv = build.Lv](int type, int id, CSV::Ints count, CSV::Ints chance, CSV::Ints most) {
		// An id of 0 marks an unused slot of the row.
		if (id != 0) products.push_back({type, id, count[lv], chance[lv], most[lv]});
	};
	if (auto *row = RowOf(build)) {
		add(row->produce_material_type_1(), row->produce_material_id_1(), row->produce_material_num_1(),
		    row->produce_material_rand_1(), row->produce_material_num_max_1());
		add(row->produce_material_type_2(), row->produce_material_id_2(), row->produce_material_num_2(),
		    row->produce_material_rand_2(), row->produce_material_num_max_2());
		add(row->produce_material_type_3(), row->produce_material_id_3(), row->produce_material_num_3(),
		    row->produce_material_rand_3(), row->produce_material_num_max_3());
	}
	return products;
}

float OutPutBuildModule::Interval(const OutputBuildInfo &build) {
	auto *row = RowOf(build);
	return row ? float(row->produce_time()[build.Lv]) * GameCDManager::HomeOutputCDPara() : 0;
}

float OutPutBuildModule::Progress(const OutputBuildInfo &build) {
	// Can pass 1 until UpdateOutput next restarts the clock.
	return Wait(build) > 0 ? Waited(build) / Wait(build) : 0;
}

OrderedMap<int, std::vector<std::string>> OutPutBuildModule::UpdateOutput() {
	OrderedMap<int, std::vector<std::string>> produced;
	for (auto &[key, build] : Buildings()) {
		if (!RowOf(*build) || Waited(*build) <= Wait(*build)) continue;
		std::vector<std::string> &texts = produced[build->ID];
		// Chances are in ten-thousandths, so 2500 succeeds about one time in four. Each product
		// rolls for itself.
		for (auto [type, id, count, chance, most] : Products(*build))
			if (int added = Random::Range(1, Certain) < chance ? AddProp(*build, type, id, count, most) : 0; added > 0)
				texts.push_back(Format("{0}+{1}", PropModule::GetPropName(type, id), added)); // a full store is silent
		// The clock restarts from now, even if nothing was added, and time beyond the wait is
		// dropped: after 1500 seconds with a wait of 600 there is one round, not two.
		build->LastGetTime = AsText(Now());
	}
	return produced;
}

int OutPutBuildModule::AddProp(OutputBuildInfo &o, int type, int id, int num, int MaxNum) {
	auto *stored = o.PropList.Find(AsText(id));
	if (!stored) {
		auto prop = PropModule::CreatProp(type, id, num);
		return prop && o.PropList.Add(AsText(id), prop) ? num : 0;
	}
	PropInfo &prop = **stored;
	// The store is keyed by id alone, so an item of another type under the same id is refused.
	if (prop.Type != type) return 0;
	// With a limit of 50 and 48 stored, a yield of 5 adds 2; above the limit it adds 0 and takes
	// nothing away. The inner max keeps the upper bound from falling below the lower, which clamp
	// requires.
	int added = std::clamp(NumFormat::Count(int64_t(MaxNum) - prop.Num), 0, std::max(num, 0));
	prop.Num += added;
	return added;
}

bool OutPutBuildModule::Collect(OutputBuildInfo &build) {
	if (build.PropList.empty()) return false;
	// The store is emptied before anything is handed out, so the same goods cannot be collected
	// twice.
	for (auto &[id, prop] : std::exchange(build.PropList, {}))
		DropModule::AddDropProp(prop->Type, prop->ID, prop->Num, DropPropWay::其他);
	return true;
}
