/*
 * Finds the pit's layer at the suit's depth and answers from it which event blocks the way and
 * whether that is finished.
 */
#include "game/modes/handymen/mining/Pit.h"

#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/handymen/CityRecords.h"
#include "tables/tar_pits_event.h"
#include "tables/tar_pits_layer.h"

#include <algorithm>

const CSV::tar_pits_layer *Pit::Layer() {
	const CSV::tar_pits_layer *last = nullptr;
	for (const auto &layer : CSV::tar_pits_layer::ms_table) {
		// The upper bound belongs to the next layer: with 0 to 100 and 100 to 200, depth 100 is in
		// the second.
		if (layer.depth_min() <= Mining().depth && Mining().depth < layer.depth_max()) return &layer;
		if (!last || layer.id() > last->id()) last = &layer;
	}
	return last;
}

int Pit::GetMaxDepth() {
	int most = 0;
	for (const auto &layer : CSV::tar_pits_layer::ms_table) most = std::max(most, layer.depth_max());
	return most;
}

int Pit::GetUnLockLayerEventID() { return Layer() ? Layer()->unlock_event() : 0; }

std::string Pit::GetLayerEventName() {
	int event = GetUnLockLayerEventID();
	auto *row = event ? CSV::tar_pits_event::Find(event) : nullptr;
	return row ? DescFormat::GetDesc(row->event_name()) : "";
}

bool Pit::IsCanIntoNextLayer() {
	// A layer without an event leaves the way free; no layer at all means no way.
	int event = GetUnLockLayerEventID();
	return Layer() && (!event || Util::ArrayContain(Mining().FinishEventList, event));
}
