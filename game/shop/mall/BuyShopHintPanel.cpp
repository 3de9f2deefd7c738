/*
 * Names the dialog as a component; its behaviour stands in the header.
 */
#include "game/shop/mall/BuyShopHintPanel.h"

COMPONENT_NAME(BuyShopHintPanel)
