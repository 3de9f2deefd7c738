#include "game/items/dialogs/CommonUnLockPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/DescFormat.h"
#include "game/app/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropInfoPanel.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/ui/GameHintPanel.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

#include <algorithm>
#include <map>

COMPONENT_NAME(CommonUnLockPanel)

void CommonUnLockPanel::Created() {
	OnClick("Ret", &CommonUnLockPanel::OnClose);
	OnClick("TrueBtn", &CommonUnLockPanel::OnClickTrue);
}

int CommonUnLockPanel::Condition::Owned() const { return BackpackModule::GetPropNum(para1, para2); }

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
	InitMaterial();
}

void CommonUnLockPanel::InitMaterial() {
	NodeRef list = At("Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(list, "");
	for (const Condition &material : conditions) {
		if (!material.IsMaterial()) continue;
		auto [_, type, id, needed] = material;
		int owned = material.Owned();
		NodeRef row = PanelUtil::CloneObj(At("Item"), list);
		row->name = Format("{0}_{1}_{2}", type, id, needed);
		row->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(type, id, -1);
		row->Find<Text>("Num")->text =
		    Format(owned < needed ? "<color=#ab0e0e>{0}/{1}</color>" : "{0}/{1}", owned, needed);
		row->Find<Button>("Image")->click.Add([=] { PropInfoPanel::Show(type, id, needed); });
	}
}

bool CommonUnLockPanel::IsCanUnLock() const {
	auto holds = [](const Condition &condition) { return condition.Holds(); };
	if (!unLockIsAll) return std::any_of(conditions.begin(), conditions.end(), holds);
	if (!std::all_of(conditions.begin(), conditions.end(), holds)) return false;
	// Several of them may ask for the same item.
	std::map<std::pair<int, int>, int64_t> needed;
	for (const Condition &material : conditions)
		if (material.IsMaterial() && (needed[{material.para1, material.para2}] += material.para3) > material.Owned())
			return false;
	return true;
}

/// Takes all materials or, where one condition is enough, the first that is there; none when something else held.
void CommonUnLockPanel::DeleteMaterial() const {
	if (!unLockIsAll && std::any_of(conditions.begin(), conditions.end(), [](const Condition &condition) {
		    return !condition.IsMaterial() && condition.Holds();
	    }))
		return;
	for (const Condition &material : conditions) {
		if (!material.IsMaterial() || (!unLockIsAll && material.Owned() < material.para3)) continue;
		BackpackModule::DeleteProp(material.para1, material.para2, material.para3);
		if (!unLockIsAll) return;
	}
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
