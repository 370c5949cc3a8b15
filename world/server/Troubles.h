#pragma once

#include <string>
#include <vector>

namespace world {

struct HttpAnswer;

// The answers that go wrong on purpose. GameServer::troubles() names the ways.
class Troubles {
public:
    void order(const std::string& trouble, const std::string& where, int times) {
        mOrdered.push_back({trouble, where, times});
    }
    void callOff() { mOrdered.clear(); }

    // Which of them the answer to this gets. Downloads come at any time, so that they only get what
    // is meant for them.
    void choose(const std::string& asked, bool isDownload);
    const std::string& present() const { return mPresent; }  // empty: none
    bool lasts() const { return mLasts; }                    // the present one
    // Those of the connection. False: there is still something to answer.
    bool spoil(HttpAnswer& answer) const;
    void refuse() const;  // throws those of the game, which are errors among others

private:
    struct Ordered {
        std::string trouble, where;
        int times;
    };
    std::vector<Ordered> mOrdered;
    std::string mPresent;
    bool mLasts = false;
};

}  // namespace world
