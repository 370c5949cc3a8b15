#pragma once

#include <deque>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "engine/layout/Document.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/layout/TemplateNode.h"

namespace engine {

// Works one layout file out into a template. What an element is comes in layers, each winning over
// those below it: the styles, the templates that the element uses, and the element itself.
class Compiler {
public:
    explicit Compiler(const LayoutLoader& loader) : mLoader(loader) {}
    TemplatePtr compile(const Document& document);

private:
    // The inside of a style or a template, for one element that uses it.
    struct Scope;
    // An element as it is written somewhere, read with the {parameters} of that place.
    struct Layer {
        pugi::xml_node node;
        Scope* scope;
        const Definition* taker = nullptr;  // takes the attributes that are its parameters
    };
    using Layers = std::vector<Layer>;
    struct Scope {
        const Definition* definition;
        Layer user;  // the element that uses it; none for what stands by itself
        std::map<std::string, std::string, std::less<>> parameters{};
        Layers content{};  // what stands where the definition says <Content/>
    };
    // An attribute, and the layer that has the say about it.
    struct Given {
        Layer layer;
        pugi::xml_attribute attribute;
    };
    class Value;
    class Step;

    std::shared_ptr<Template> standalone(const Definition& definition);
    TemplateNode element(Layers layers);
    void addElement(Layers layers, std::vector<TemplateNode>& to);
    static std::vector<Layers> childrenOf(const Layers& layers);

    // Put what an element uses below its layers.
    void addTemplates(Layers& layers);
    void addStyles(Layers& layers, const WidgetKind& kind);
    Layer enter(const Definition& definition, std::span<const Layer> users);

    const WidgetKind& kindOf(const Layers& layers) const;
    const Definition* findTemplate(const std::string& id, const Layer& user);
    static std::vector<Given> attributesOf(const Layers& layers);
    static Given find(std::span<const Layer> layers, std::string_view name);
    static std::string valueOf(const Given& given);
    [[noreturn]] static void fail(const Layer& layer, const std::string& why);
    static std::string explain(const Layer& layer, const std::string& why);

    const LayoutLoader& mLoader;
    int mDepth = 0, mSteps = 0;
    std::deque<Scope> mScopes;
    std::map<std::string, Document> mFiles;  // those used as templates
    std::map<const Definition*, std::shared_ptr<Template>>
        mReady;  // null while one is being worked out
};

}  // namespace engine
