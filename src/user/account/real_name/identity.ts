/** What the user enters to prove the real name. */
export interface RealNameForm {
  name: string;
  idNumber: string;
  smsCode: string;
}

const withoutBlanks = (text: string) => text.replace(/\s/g, "");

/** The same without the blanks that people and keyboards add. */
export const tidied = ({ name, idNumber, smsCode }: RealNameForm): RealNameForm => ({
  name: name.trim(),
  idNumber: withoutBlanks(idNumber).toUpperCase(),
  smsCode: withoutBlanks(smsCode),
});

/** What is wrong with the fields, in words for the user; nothing for those that are right. */
export function mistakesIn({ name, idNumber, smsCode }: RealNameForm): Partial<RealNameForm> {
  return {
    ...(!/^[\p{L}\p{M}·•． .]{2,}$/u.test(name) && { name: "请填写身份证上的姓名" }),
    ...(!/^\d{17}[\dX]$/.test(idNumber) && { idNumber: "身份证号为18位，最后一位可以是X" }),
    ...(!/^\d{6}$/.test(smsCode) && { smsCode: "验证码为6位数字" }),
  };
}

/** "周建国" as "周**". */
export const maskName = (name: string): string => name.replace(/(?<=.)./gu, "*");

/** Leaves the first three and the last four characters. */
export const maskIdNumber = (idNumber: string): string => idNumber.replace(/(?<=^.{3,}).(?=.{4})/g, "*");
