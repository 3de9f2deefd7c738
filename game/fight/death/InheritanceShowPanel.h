#pragma once

#include "game/app/Singleton.h"

namespace Dead {

struct InheritanceData;

/// All that is in one box of a dead hero, sorted like the bag.
class InheritanceShowPanel : public Singleton_Simple<InheritanceShowPanel> {
public:
	void Init(const InheritanceData &box);
	void Created() override;
};

} // namespace Dead
