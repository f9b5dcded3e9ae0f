// Where the full game is sold. Demonstrations link to it, as soon as content/store.json names the addresses:
//
//   {"store": "https://…", "maker": "https://…"}     the store's page for computers, the maker's for all others
#pragma once

#include <string>

struct StorePage {
    static std::string Address();  // empty: there is none
    static void Open();
};
