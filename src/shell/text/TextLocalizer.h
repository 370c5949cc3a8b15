#pragma once

#include <string>
#include <vector>

#include "base/formats/TextFormat.h"
#include "engine/core/Object.h"
#include "engine/ui/Label.h"

namespace game {

// Fills the label on its object from the text table.
class TextLocalizer : public engine::Component {
public:
    std::string LocalizeTextKey;

    void onStart() override;
    // The same text with other values for its placeholders.
    void ChangeText(const std::vector<TextValue>& strings);
    engine::Label* GetTextComponent() const { return object().get<engine::Label>(); }
};

}  // namespace game
