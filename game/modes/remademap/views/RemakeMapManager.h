#pragma once

#include "game/app/Singleton.h"
#include "game/modes/remademap/map/Map.h"

#include <memory>

namespace RemakeMap {

class MapUnitManager;

/// The picture of a remade map with all that stands on it: as a whole, or with one area in focus.
class RemakeMapManager : public Singleton_Simple<RemakeMapManager> {
public:
	float BasePara = 1; ///< the scale at which the whole map fits

	void Created() override;
	void Init(std::shared_ptr<Map> map) { _map = std::move(map); }
	void InitUnit();
	void InitBuild();
	void MapSelfAdaptation();
	void ComeBack();
	void MapFocusingArea(int SeleteAreaIndex);
	/// Lets the units come and go, and the fuel burn.
	void OnUpdate();

private:
	void CreateUnit(MapUnit &item);
	void CreateBuild(const MapBuild &item);

	std::shared_ptr<Map> _map;
};

} // namespace RemakeMap
