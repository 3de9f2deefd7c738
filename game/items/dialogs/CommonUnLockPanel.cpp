#include "game/items/dialogs/CommonUnLockPanel.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/items/costs/CostLine.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/ui/GameHintPanel.h"

#include <algorithm>

COMPONENT_NAME(CommonUnLockPanel)

void CommonUnLockPanel::Created() {
	OnClick("Ret", &CommonUnLockPanel::OnClose);
	OnClick("TrueBtn", &CommonUnLockPanel::OnClickTrue);
}

bool CommonUnLockPanel::Condition::Holds() const {
	return UnLcokCondition::ConditionIsFinish(type, para1, para2, para3, OperationPlace::Normal);
}

void CommonUnLockPanel::AddCondition(int type, float para1, float para2, float para3) {
	conditions.push_back({type, Truncate(para1), Truncate(para2), Truncate(para3)});
}

void CommonUnLockPanel::Init(int id, int Type, float para1, float para2, float para3, std::string desc,
                             Callback callBack) {
	conditions.clear();
	AddCondition(Type, para1, para2, para3);
	Fill(id, std::move(desc), std::move(callBack));
}

void CommonUnLockPanel::Fill(int id, std::string desc, Callback callBack) {
	ClickID = id;
	UnLockCallBack = std::move(callBack);
	SetText("Title", DescFormat::GetWorldStockDesc(741));
	SetText("TrueBtn/Text", DescFormat::GetWorldStockDesc(741));
	SetText("UnLockDesc", std::move(desc));
	SetText("T2", DescFormat::GetWorldStockDesc(311));
	Find<CostList>("Materials")->Show(Materials());
}

Costs CommonUnLockPanel::Materials() const {
	Costs materials;
	for (const Condition &condition : conditions)
		if (condition.IsMaterial()) materials.push_back({condition.para1, condition.para2, condition.para3});
	return materials;
}

bool CommonUnLockPanel::IsCanUnLock() const {
	auto holds = [](const Condition &condition) { return condition.Holds(); };
	if (!unLockIsAll) return std::any_of(conditions.begin(), conditions.end(), holds);
	return std::all_of(conditions.begin(), conditions.end(), holds) && Materials().AreMet();
}

/// Takes all materials or, where one condition is enough, the first that is there; none when something else held.
void CommonUnLockPanel::DeleteMaterial() const {
	if (unLockIsAll) return Materials().Take();
	auto isFree = [](const Condition &condition) { return !condition.IsMaterial() && condition.Holds(); };
	if (std::any_of(conditions.begin(), conditions.end(), isFree)) return;
	for (const Cost &material : Materials())
		if (Costs{material}.Pay()) return;
}

void CommonUnLockPanel::OnClickTrue() {
	if (!IsCanUnLock()) {
		GameHintPanel::InitSuspension(DescFormat::GetWorldStockDesc(1717));
		return;
	}
	DeleteMaterial();
	GameHintPanel::InitSuspension(DescFormat::GetWorldStockDesc(770));
	OnClose();
	if (auto callback = std::exchange(UnLockCallBack, {})) callback(ClickID);
}
