#pragma once

#include "engine/layout/LayoutLoader.h"

namespace game {

// Lets layouts say a CustomWindowAnimation. A target is any id of the layout.
//
//     <Screen open="slideIn">
//         <CustomWindowAnimation id="slideIn">
//             <WindowPosition target="panel" from="0 -200" to="0 0" duration="0.3" ease="OutCirc"/>
//             <WindowScale target="panel" from="0.8" to="1" duration="0.3"/>
//             <WindowAlpha target="title" from="0" to="1" delay="0.2" duration="0.2"/>
//         </CustomWindowAnimation>
void registerWindowEntries(engine::LayoutLoader& layouts);

}  // namespace game
