#pragma once

#include "engine/layout/LayoutLoader.h"

namespace game {

// Makes the widgets of the charge screens and the VIP dialogs known, with ChargeWidgets.xml.
void registerChargeWidgets(engine::LayoutLoader& layouts);

}  // namespace game
