/*
 * Changes XML text at random for the fuzzer and cuts pieces out of it. asXml parses the seeds once
 * into a shared store of elements by name; the changer that it returns parses one input, makes one
 * to three changes that may borrow from that store, and prints the tree again. partsOf and without
 * go the same way from text to tree, but pick their nodes by an XPath.
 */
#include "Xml.h"

#include <map>
#include <memory>
#include <pugixml.hpp>
#include <sstream>

namespace fuzz {
namespace {

using Node = pugi::xml_node;

// Zero fills two of the 22 places.
constexpr const char* kAwkward[] = {"0",     "0",      "-1",         "1",        "2",    "0.5",
                                    "0.01",  "0.0001", "1e-30",      "300",      "9000", "-9000",
                                    "50000", "999999", "1000000",    "-1000000", "3e38", "-3e38",
                                    "nan",   "inf",    "2147483647", ""};

std::string written(Node node) {
    std::ostringstream out;
    node.print(out, "", pugi::format_raw);
    return std::move(out).str();
}

// Finds the elements at any depth below top, but not top itself. The nodes are handles into its
// document, so they are good only while that lives and they stay in it.
std::vector<Node> elementsOf(Node top) {
    static const pugi::xpath_query all(".//*");
    std::vector<Node> elements;
    for (const pugi::xpath_node& found : top.select_nodes(all)) elements.push_back(found.node());
    return elements;
}

// An element without attributes gives a null handle. pugixml reads an empty value from one and
// ignores writes to it, so callers needn't check.
pugi::xml_attribute anAttributeOf(Node element, Random& random) {
    std::vector all(element.attributes_begin(), element.attributes_end());
    return all.empty() ? pugi::xml_attribute() : oneOf(all, random);
}

// All of it, if it has none.
std::string withAnotherNumber(std::string words, Random& random) {
    // Looks for a number from a random place on, then from the front, and widens the find to the
    // whole number. In "a12,30" a start at 2 meets the digit 2, steps back to 1, and replaces
    // "12". If the number begins the text, find_last_not_of gives npos, and npos + 1 is 0.
    constexpr const char* kDigits = "-.0123456789";
    size_t from = words.find_first_of(kDigits, random() % (words.size() + 1));
    if (from == words.npos) from = words.find_first_of(kDigits);
    if (from == words.npos) return oneOf(kAwkward, random);
    from = words.find_last_not_of(kDigits, from) + 1;
    return words.replace(from, words.find_first_not_of(kDigits, from) - from,
                         oneOf(kAwkward, random));
}

// The elements of all seeds.
struct Known {
    // byName holds handles into document, so the two must live together. An xml_document can't be
    // copied either, which is why asXml keeps this behind a shared_ptr.
    explicit Known(const Seeds& seeds) {
        for (const std::string& seed : seeds) document.append_buffer(seed.data(), seed.size());
        for (Node element : elementsOf(document)) byName[element.name()].push_back(element);
    }
    // One of the same name, if there is any.
    Node like(Node element, Random& random) {
        auto found = byName.find(element.name());
        return found == byName.end() ? element : oneOf(found->second, random);
    }

    pugi::xml_document document;
    std::map<std::string, std::vector<Node>> byName;
};

void change(Node element, Node other, Known& known, Random& random) {
    pugi::xml_attribute attribute = anAttributeOf(element, random);
    // Writes over an attribute of the same name or appends a new one. The value is copied first,
    // as from may be the very attribute that is written: like gives element itself back when no
    // seed has its name.
    auto adopt = [&](pugi::xml_attribute from) {
        if (!from) return;
        auto own = element.attribute(from.name());
        (own ? own : element.append_attribute(from.name())) = std::string(from.value()).c_str();
    };
    // Draws 8 to 11 fall to the default and 5 and 6 share a case, so attributes get a new number
    // in four of twelve draws and a seed's attribute in two.
    switch (random() % 12) {
        case 0:
            return void(element.remove_attribute(attribute));
        case 1:
            // Takes other out if it is a child of element, or else the last child, which may be
            // text.
            return void(
                element.remove_child(other.parent() == element ? other : element.last_child()));
        case 2:
            return void(element.append_copy(other));
        case 3:
            // An element right below the document gets no sibling, so the document keeps a single
            // top element.
            if (element.parent() != element.root())
                element.parent().insert_copy_after(known.like(element, random), element);
            return;
        case 4:  // so that it may name what the other is called
            return void(attribute = std::string(anAttributeOf(other, random).value()).c_str());
        case 5:
        case 6:
            return adopt(anAttributeOf(known.like(element, random), random));
        case 7:
            if (element.text())
                element.text() = withAnotherNumber(element.text().get(), random).c_str();
            return;
        default:
            attribute = withAnotherNumber(attribute.value(), random).c_str();
    }
}

}  // namespace

Changer asXml(const Seeds& seeds) {
    return [known = std::make_shared<Known>(seeds)](const std::string& input, Random& random) {
        pugi::xml_document document;
        if (!document.load_buffer(input.data(), input.size())) return std::string();
        for (auto changes = 1 + random() % 3; changes > 0; --changes) {
            // Listed anew for each change, as the last one may have removed elements. The list is
            // never empty: load_buffer fails without a top element, and change only removes what
            // lies below an element.
            std::vector<Node> all = elementsOf(document);
            change(oneOf(all, random), oneOf(all, random), *known, random);
        }
        return written(document);
    };
}

Seeds partsOf(const std::string& xml, const std::string& path) {
    pugi::xml_document document;
    document.load_string(xml.c_str());
    Seeds parts;
    // For an attribute that the path finds, node() is null and the value is taken instead.
    for (const pugi::xpath_node& found : document.select_nodes(path.c_str()))
        parts.push_back(found.node() ? written(found.node()) : found.attribute().value());
    return parts;
}

std::string without(const std::string& xml, const std::string& path) {
    pugi::xml_document document;
    document.load_string(xml.c_str());
    for (const pugi::xpath_node& found : document.select_nodes(path.c_str()))
        found.parent().remove_child(found.node());
    return written(document);
}

}  // namespace fuzz
