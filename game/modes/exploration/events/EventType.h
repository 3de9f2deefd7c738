#pragma once

namespace NewMap_2 {

/// What event_type says of a row of survive_instance_event.
namespace EventType {
enum : int {
	Fight = 1,
	Chop = 2, ///< with an axe
	Mine = 3,
	Mow = 4,
	Collect = 5,
	Hurt = 6, ///< not used
	Choose = 7,
	Task = 8,
	Boss = 9,
	Story = 10,
	Pick = 11,  ///< work without a tool
	Prise = 12, ///< with the oyster knife
	Offer = 15, ///< work for which he must carry something
};
inline bool IsFight(int type) { return type == Fight || type == Boss; }
/// Whether it wears a tool of his.
inline bool TakesTool(int type) { return (type >= Chop && type <= Mow) || type == Prise; }
} // namespace EventType

} // namespace NewMap_2
