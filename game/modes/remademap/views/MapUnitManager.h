#pragma once

#include "engine/ui/Panel.h"
#include "game/modes/remademap/map/MapUnit.h"

namespace RemakeMap {

/// Shows one unit of a remade map. The unit tells it when to hide.
class MapUnitManager : public Panel {
public:
	virtual void Init(MapUnit &mapUnit);
	virtual void InitContent() {}
	void Show() { At("Content")->Show(true); }
	void Hide() { At("Content")->Show(false); }
	void Destroy() { node->Remove(); }
	void UnitStateCahnge(MapUnitStateType state) { state == MapUnitStateType::Show ? Show() : Hide(); }

protected:
	MapUnit *_mapUnit = nullptr;
};

/// A creature. A tap opens the ring of what can be done with it, and the next one closes it.
class MapBiologyManager : public MapUnitManager {
public:
	void Created() override;
	void Init(MapUnit &mapUnit) override;
	void InitContent() override;

private:
	void OnClickUnit();
	void ShowFunction();
	void HideFunction();

	std::shared_ptr<MapEvent> mapEvent;
	bool isClick = false; ///< the ring is opening or closing
};
class RemarkBiologyManager : public MapBiologyManager {};

/// A thing.
class MapThingManager : public MapUnitManager {
public:
	void Init(MapUnit &mapUnit) override;
	void InitContent() override;

private:
	std::shared_ptr<MapThing> mapThing;
};
class RemarkThingManager : public MapThingManager {};

} // namespace RemakeMap
