#pragma once

#include "game/app/Singleton.h"

#include <functional>
#include <memory>

enum class CurrencyTypeEnum : int;

namespace Dead {

struct InheritanceData;

/// The boxes that dead heroes left, each to be claimed once: half of it for an advert, all of it for diamonds. After a
/// death that finds no free place, the player chooses here which box gives way to the new one.
class InheritancePanel : public Singleton_Simple<InheritancePanel> {
public:
	/// The callback hears which box gives way, or which place was bought instead. It will take so many diamonds.
	void SetReplace(bool isReplace, std::function<void(int index)> ReplaceCallback, int diamonds = 0);
	void Init();
	void Created() override;

private:
	void ShowBox(const NodeRef &place, int index);
	void ShowItems(const NodeRef &box, const InheritanceData &data);
	void ShowLock(const NodeRef &place);

	void OnClickReplace(int index);
	void Choose(int index);
	void Claim(const std::shared_ptr<InheritanceData> &box, CurrencyTypeEnum currency, int price, float factor);
	void OnClickLock();
	void OnClose();

	bool isReplace = false;
	int diamondsToCome = 0;
	std::function<void(int index)> ReplaceCallback;
};

} // namespace Dead
