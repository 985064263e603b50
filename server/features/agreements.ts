/*
 * Serves a small HTML page for each agreement, under a file name made from its key in `pages`.
 */
import type { Backend } from "../backend.ts";

/**
 * The keys become file names, so renaming one moves its page: `payPolicy` is served as
 * payPolicy.html.
 */
const pages = {
  serviceAgreement: {
    title: "服务协议",
    text: "这是演示环境的服务协议。演示数据只保存在运行演示后端的这台电脑上，其中的钻、优惠券和订单均无实际价值。",
  },
  privacyPolicy: {
    title: "隐私政策",
    text: "这是演示环境的隐私政策。您填写的手机号、姓名等信息不会离开运行演示后端的这台电脑。",
  },
  payPolicy: {
    title: "用户充值协议",
    text: "这是演示环境的用户充值协议。在这里充值不会产生任何真实扣款，充入的钻只能在演示环境中使用，不支持提现。",
  },
  less18Policy: {
    title: "未成年人保护政策",
    text: "这是演示环境的未成年人保护政策。未满18周岁的用户请在监护人陪同下使用本应用，且不得购买任何付费内容。",
  },
};

/** The texts that a user agrees to. */
export function agreementPages(backend: Backend) {
  // Title and text go into the markup as they stand, so a `<` or `&` in them has to be written as
  // an HTML entity.
  for (const [name, { title, text }] of Object.entries(pages))
    backend.serve(`/h5/agreements/${name}.html`, () => ({
      type: "text/html; charset=utf-8",
      body: `<!doctype html><html lang="zh-CN"><meta name="viewport" content="width=device-width"><title>${title}</title>
<script src="/web_bridge.js"></script>
<body style="margin: 16px; font: 15px/1.7 sans-serif; color: #222"><h1 style="font-size: 18px">${title}</h1><p>${text}</p></body></html>`,
    }));
}
