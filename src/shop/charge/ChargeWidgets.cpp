/*
 * Registers the component classes of the charge and VIP layouts under the names by which those
 * layouts call them, then loads their shared style file.
 */
#include "shop/charge/ChargeWidgets.h"

#include "shell/lists/ListWidgets.h"
#include "shop/charge/ChargeShopViewScript.h"
#include "shop/charge/DialogChargePrivilegeConfirm.h"
#include "shop/vip/DialogVipPrivilegeDetail.h"

namespace game {

void registerChargeWidgets(LayoutLoader& layouts) {
    layouts.registerWidget<PrismProductCell>("PrismProductCell");
    layouts.registerWidget<ItemPackShopProductCell>("ItemPackShopProductCell");
    layouts.registerWidget<ChargeCounter>("ChargeCounter");
    layouts.registerWidget<ChargeShopViewScript>("ChargeShopViewScript");
    // A list is registered together with the class of its cells, so the layout names the list
    // alone.
    registerList<ChargeProductListScript, ChargeProductCell>(layouts, "ChargeProductListScript")
        .attribute("nothing", &ChargeProductListScript::nothing);
    registerList<ChargePrivilegeRewardListScript, ChargePrivilegeRewardCell>(
        layouts, "ChargePrivilegeRewardListScript");
    registerList<VipPrivilegeDetailList, VipPrivilegeDetailCell>(layouts, "VipPrivilegeDetailList")
        .attribute("gift", [](VipPrivilegeDetailList& list, TemplatePtr gift) {
            list.SetContext(std::move(gift));
        });
    layouts.loadStyle("layouts/ChargeWidgets.xml");
}

}  // namespace game
