#pragma once

// What is drawn over what, from back to front.
namespace game::SortingLayerName {

inline constexpr const char* BACKGROUND = "Background";
inline constexpr const char* BATTLE = "Battle";
inline constexpr const char* SCREEN = "Screen";
inline constexpr const char* FOOTER = "Footer";
inline constexpr const char* HEADER = "Header";
inline constexpr const char* DIALOG = "Dialog";
inline constexpr const char* TUTORIAL = "Tutorial";
inline constexpr const char* MASK = "Mask";
inline constexpr const char* ERROR = "Error";

}  // namespace game::SortingLayerName
