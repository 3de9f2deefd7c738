#pragma once

#include "game/items/costs/Costs.h"
#include "game/ui/dialogs/Dialog.h"

#include <functional>
#include <memory>
#include <utility>
#include <vector>

class MapWidgetNature;
class SliderChange;
struct OutMapUnitData;
namespace CSV {
class survive_event_options;
class survive_instance_event;
} // namespace CSV

namespace NewMap_2 {

/// A chain of events, each with some things that the player can do. What he chooses may take a while; then it brings a
/// reward, a fight, a puzzle, a story or a task, and what comes next. How far he is stays with whoever has the chain.
class CollectionEventsPanel : public Dialog<CollectionEventsPanel> {
public:
	enum class IntoType { MapWidgetNature, OutMapUnitData, TaskList }; ///< the last is a visitor at home
	/// Runs once the chain has come to its end, together with its last reward.
	using End = std::function<void()>;

	void Init(std::shared_ptr<MapWidgetNature> widget, End end, IntoType type);
	void Init(std::shared_ptr<OutMapUnitData> unit, End end);
	/// Shows the present event anew, unless it is over.
	void Reset();
	/// Asks for what the chain's row wants before it begins. An Init begins it without asking.
	void InitUnLock();

	void Created() override;

private:
	using Event = CSV::survive_instance_event;
	using Option = CSV::survive_event_options;

	void Start(int eventID);
	void ShowEvent(const std::string &text, int picture);
	void InitState_1();
	/// What can be done there, and whether he may.
	std::vector<std::pair<const Option *, bool>> Options() const;
	void InitBtnList();
	NodeRef AddButton(const std::string &text, bool isOpen, std::function<void(NodeRef)> action);
	void ShowQuit(int text, std::function<void()> action);

	void OnClickEventsBtnItem(const NodeRef &button, const Option &option);
	void InitConsume(const NodeRef &button, const Option &option);
	void IntoProcess(const NodeRef &button, const Option &option);
	void SliderCallBack(const Option &option);
	void Result(int type, int para1, int para2);
	void Solve(int puzzle, int id);
	void Enter(const Event &event);
	void Fight(const Event &event);
	void FightEnd(const Event &event, int result);
	void Reward(int dropID);

	void Pay();
	/// The option is done: what comes next is noted at once, together with what it brings.
	void Advance();
	/// Tells how it ended.
	void InitState_3();
	/// Both of these.
	void InitState_2();
	int &NowEvent() const;
	void OnClose();

	std::shared_ptr<MapWidgetNature> widgetNature;
	std::shared_ptr<OutMapUnitData> outMapUnitData;
	IntoType intoType = IntoType::MapWidgetNature;
	const Event *current = nullptr;
	const Option *chosen = nullptr;
	std::vector<std::pair<const Option *, bool>> offered; ///< as the buttons show them
	Costs price;                    ///< of the option, until it is paid
	const Event *entered = nullptr; ///< what it led to, until its costs are paid
	End endCallback;
	std::function<void()> quit;
	bool executing = false; ///< an option takes its time
	int EventState = 1;     ///< 1 at its beginning, 3 when it is told how it ended
};

} // namespace NewMap_2
