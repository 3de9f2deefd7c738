/*
 * Hands out bullet nodes, taking spent ones before it clones a new one from the panel.
 */
#include "game/home/invasion/units/bullets/BulletPool.h"

#include "game/home/invasion/HomePanel.h"

Global<std::deque<NodeRef>> BulletPool::idle;

void BulletPool::Fire(const Shooter &shooter, const Node &target) {
	NodeRef bullet = GetBullet();
	if (!bullet)
		bullet = HomePanel::Me->node->At("Image/BulletItem")->Clone(HomePanel::Me->node->At("Image/BulletList"));
	bullet->name = "bullet";
	bullet->Show(true);
	// Must precede Init, which takes aim from this position.
	bullet->SetLocalPos(shooter.view->LocalPos() + shooter.view->At("Image")->LocalPos());
	bullet->Get<BulletMove>()->Init(shooter, target);
}

void BulletPool::AddBullet(NodeRef bullet) {
	bullet->Show(false);
	idle->push_back(std::move(bullet));
}

NodeRef BulletPool::GetBullet() {
	NodeRef bullet;
	// Nodes that are gone or dying are dropped on the way. The loop's step also pops the one that
	// was found, before the condition ends the loop.
	for (; !idle->empty() && !bullet; idle->pop_front())
		if (idle->front() && !idle->front()->Dying()) bullet = idle->front();
	return bullet;
}
